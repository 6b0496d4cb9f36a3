import {StyleSheet, Text, View} from 'react-native'

import {useRetry} from '@/components/useRetry'
import {Button} from '@/ui-kit/Button'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'

type Props = {
  /** What could not be loaded. */
  text: string
  /** Loads it again. */
  onPress: () => void
}

/** Stands in a picker in place of the entries that could not be loaded. On a screen, take `TryAgain`. */
export function PickerTryAgain({text, onPress}: Props) {
  const {text: color} = useSurface()
  return (
    <View style={styles.notice}>
      <Text style={[styles.text, {color}]}>{text}</Text>
      <Button title="Try again" containerStyle={styles.button} onPress={useRetry(onPress)} />
    </View>
  )
}

const styles = StyleSheet.create({
  notice: {alignItems: 'center', gap: 16, padding: 24},
  text: {fontSize: normalizeText(14), textAlign: 'center'},
  button: {paddingHorizontal: 24},
})
