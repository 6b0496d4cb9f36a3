import {type Ref, useState} from 'react'
import {TextInput, type TextInputProps} from 'react-native'

import {surfaceStyles, useSurface} from './surface'

type Props = TextInputProps & {ref?: Ref<TextInput>}

/** A text field for several lines. */
export function TextArea({style, onFocus, onBlur, ...props}: Props) {
  const styles = useStyles()
  const {inputPlaceHolder} = useSurface()
  const [isFocused, setIsFocused] = useState(false)
  return (
    <TextInput
      placeholderTextColor={inputPlaceHolder}
      {...props}
      style={[styles.field, isFocused && styles.focused, style]}
      onFocus={event => {
        setIsFocused(true)
        onFocus?.(event)
      }}
      onBlur={event => {
        setIsFocused(false)
        onBlur?.(event)
      }}
      multiline
      underlineColorAndroid="transparent"
    />
  )
}

const useStyles = surfaceStyles(colors => ({
  field: {
    alignSelf: 'stretch',
    padding: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
    // The border shows the focus, not the browser's outline. Browsers use the outline's width only if it has a style.
    outlineStyle: 'solid',
    outlineWidth: 0,
    color: colors.text,
    fontSize: 16,
    textAlignVertical: 'top',
  },
  focused: {borderColor: colors.primary},
}))
