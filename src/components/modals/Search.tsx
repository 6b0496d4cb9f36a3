import {type ReactElement, useRef, useState} from 'react'
import {
  type KeyboardTypeOptions,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'

import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {
  placeholder: string
  onChangeText: (text: string) => void
  value?: string
  autoFocus?: boolean
  keyboardType?: KeyboardTypeOptions
  onFocus?: () => void
  /** Replaces the cross that clears the text. */
  rightIcon?: ReactElement
  containerStyles?: StyleProp<ViewStyle>
  inputContainerStyles?: StyleProp<TextStyle>
  testID?: string
}

/** A search box. */
export function Search({
  placeholder,
  onChangeText,
  value,
  autoFocus = false,
  keyboardType,
  onFocus,
  rightIcon,
  containerStyles,
  inputContainerStyles,
  testID,
}: Props) {
  const colors = useSurface()
  const [isFocused, setIsFocused] = useState(false)
  const input = useRef<TextInput>(null)
  const clear = () => {
    onChangeText('')
    input.current?.focus() // for the next search
  }
  const clearIcon = value ? (
    <Icon
      name="times"
      size={16}
      color={colors.searchFontIcon}
      onPress={clear}
      accessibilityLabel="Clear search"
    />
  ) : null

  return (
    <View style={[styles.row, {borderColor: isFocused ? colors.primary : colors.border}, containerStyles]}>
      <Icon name="search" type="light" size={16} color={colors.searchFontIcon} />
      <TextInput
        ref={input}
        style={[styles.input, {color: colors.text}, inputContainerStyles]}
        value={value}
        onChangeText={onChangeText}
        onFocus={() => {
          setIsFocused(true)
          onFocus?.()
        }}
        onBlur={() => setIsFocused(false)}
        autoFocus={autoFocus}
        keyboardType={keyboardType}
        placeholder={placeholder}
        placeholderTextColor={colors.inputPlaceHolder}
        accessibilityLabel={placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        underlineColorAndroid="transparent"
        testID={testID}
      />
      {rightIcon ?? clearIcon}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: MIN_TOUCH_SIZE + 2, // the height of the field and its two borders
    marginHorizontal: 16,
    marginVertical: 10,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 8,
  },
  // The whole box shows the focus, so the browser's own frame is off. Its width counts only together with a style.
  input: {flex: 1, alignSelf: 'stretch', marginLeft: 8, fontSize: 16, outlineStyle: 'solid', outlineWidth: 0},
})
