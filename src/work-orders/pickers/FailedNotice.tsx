import {StyleSheet, Text, View} from 'react-native'

import {Button} from '@/ui-kit/Button'
import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'

/** Stands where a list would, had it come. */
export const FailedNotice = ({text, tryAgain}: {text: string; tryAgain: () => void}) => (
  <View style={styles.notice}>
    <Text style={styles.text}>{text}</Text>
    <Button title="Try again" buttonType="primary" onPress={tryAgain} />
  </View>
)

const styles = StyleSheet.create({
  notice: {alignItems: 'center', gap: 16, padding: 24},
  text: {color: colors.text, fontSize: normalizeText(14), textAlign: 'center'},
})
