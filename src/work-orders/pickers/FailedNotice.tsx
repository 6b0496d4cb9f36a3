import {StyleSheet, Text, View} from 'react-native'

import {Button} from '@/ui-kit/Button'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'

/** Stands where a list would, had it come. */
export function FailedNotice({text, tryAgain}: {text: string; tryAgain: () => void}) {
  const {text: color} = useSurface()
  return (
    <View style={styles.notice}>
      <Text style={[styles.text, {color}]}>{text}</Text>
      <Button title="Try again" buttonType="primary" onPress={tryAgain} />
    </View>
  )
}

const styles = StyleSheet.create({
  notice: {alignItems: 'center', gap: 16, padding: 24},
  text: {fontSize: normalizeText(14), textAlign: 'center'},
})
