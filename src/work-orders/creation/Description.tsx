import {useEffect, useEffectEvent, useRef} from 'react'
import {Text, type TextInput, View} from 'react-native'

import {useActivityContext} from '@/components/ActivityProvider'
import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'

type Props = {
  value: string
  onChangeText: (text: string) => void
  onFocus: () => void
  /** Scrolls the form to this height. */
  scrollTo: (y: number) => void
}

/** What is to be done. */
export function Description({scrollTo, ...props}: Props) {
  const styles = useStyles()
  const {isKeyboardOpen} = useActivityContext()
  const input = useRef<TextInput>(null)
  const top = useRef(0)

  // The keyboard takes the room in which the text would be seen.
  const showText = useEffectEvent(() => {
    if (input.current?.isFocused()) scrollTo(top.current)
  })
  useEffect(() => {
    if (isKeyboardOpen) showText()
  }, [isKeyboardOpen])

  return (
    <View
      style={styles.description}
      onLayout={({nativeEvent}) => {
        top.current = nativeEvent.layout.y
      }}
    >
      <Text style={styles.label}>Description (Required)</Text>
      <TextArea
        {...props}
        ref={input}
        style={styles.input}
        placeholder="Enter Description..."
        placeholderTextColor={colors.inputPlaceHolder}
        accessibilityLabel="Description (Required)"
      />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  description: {gap: 8, padding: 16},
  label: {color: colors.text, fontSize: normalizeText(13)},
  input: {height: 150},
}))
