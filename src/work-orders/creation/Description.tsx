import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Text, TextInput, View} from 'react-native'

import {useActivityContext} from '@/components/ActivityProvider'
import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'

type Props = {
  value: string
  onChangeText: (text: string) => void
  onFocus: () => void
  /** Scrolls the form to this height. */
  scrollTo: (y: number) => void
}

/** What is to be done. */
export function Description({scrollTo, onFocus, ...props}: Props) {
  const styles = useStyles()
  const [isFocused, setIsFocused] = useState(false)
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
      <TextInput
        {...props}
        ref={input}
        style={[styles.input, isFocused && styles.focused]}
        onFocus={() => {
          setIsFocused(true)
          onFocus()
        }}
        onBlur={() => setIsFocused(false)}
        placeholder="Enter Description..."
        placeholderTextColor={colors.inputPlaceHolder}
        accessibilityLabel="Description (Required)"
        multiline
        numberOfLines={4}
        underlineColorAndroid="transparent"
      />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  description: {gap: 8, padding: 16},
  label: {color: colors.text, fontSize: normalizeText(13)},
  input: {
    height: 150,
    padding: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
    color: colors.text,
    fontSize: 16,
    textAlignVertical: 'top',
    // The border shows the focus. A browser heeds the width of its own frame only where that has a style.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  focused: {borderColor: colors.primary},
}))
