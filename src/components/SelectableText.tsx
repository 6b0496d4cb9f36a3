import {Platform, Text, TextInput, type TextProps} from 'react-native'

/** Text that can be selected and copied. On iPhones, a part of a text can be selected only in a text field. */
export function SelectableText({children, style, testID, ...props}: TextProps) {
  const text = [children].flat().filter(isWritten).join('')
  if (Platform.OS === 'ios' && text) {
    return (
      <TextInput
        value={text}
        style={style}
        testID={testID}
        editable={false}
        multiline
        scrollEnabled={false}
      />
    )
  }
  return (
    <Text {...props} style={style} testID={testID} selectable>
      {children}
    </Text>
  )
}

const isWritten = (part: unknown) => typeof part === 'string' || typeof part === 'number'
