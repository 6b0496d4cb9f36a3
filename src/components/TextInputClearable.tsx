import {type ComponentProps, useImperativeHandle, useRef} from 'react'
import type {TextInput as NativeTextInput} from 'react-native'
import {HelperText, TextInput} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {TOUCHABLE_ICON} from '@/ui-kit/Touchable'

type Props = Pick<
  ComponentProps<typeof TextInput>,
  | 'autoCapitalize'
  | 'autoFocus'
  | 'inputAccessoryViewID'
  | 'keyboardType'
  | 'onBlur'
  | 'onSubmitEditing'
  | 'placeholder'
  | 'ref'
  | 'returnKeyType'
  | 'submitBehavior'
> & {
  label: string
  value: string
  onChangeText: (text: string) => void
  /** Says what is wrong with the text. */
  errorText?: string
  /** Shown while there is no `errorText`. */
  helpText?: string
  disabled?: boolean
  /** Replaces the cross. */
  action?: {icon: string; name: string; onPress: () => void; testID?: string}
  testID?: string
}

const StyledViewField = styled.View`
  align-self: stretch;
`

/** A text field with a cross that empties it. */
export function TextInputClearable({
  label,
  value,
  onChangeText,
  errorText,
  helpText,
  disabled = false,
  action,
  testID = 'text-input-clearable',
  ref,
  ...inputProps
}: Props) {
  const {colors} = useAppTheme()
  const input = useRef<NativeTextInput>(null)
  useImperativeHandle(ref, () => input.current!)
  const clear = () => {
    onChangeText('')
    input.current?.focus() // so that the user can type another text
  }
  const {
    icon,
    name,
    onPress,
    testID: iconID,
  } = action ?? {
    icon: 'close',
    name: `Clear ${label}`,
    onPress: clear,
    testID: 'text-input-clearable-clear',
  }
  return (
    <StyledViewField>
      <TextInput
        ref={input}
        mode="outlined"
        label={label}
        accessibilityLabel={label}
        value={value}
        onChangeText={onChangeText}
        error={Boolean(errorText)}
        disabled={disabled}
        // Without this, a disabled field has no frame in the dark theme.
        outlineStyle={disabled && {borderColor: colors.surfaceDisabled}}
        testID={testID}
        {...inputProps}
        right={
          // An empty field has no cross, because an empty form would show one in every line.
          (value !== '' || action) && (
            <TextInput.Icon
              icon={icon}
              style={TOUCHABLE_ICON}
              onPress={onPress}
              disabled={disabled}
              accessibilityLabel={name}
              testID={iconID}
            />
          )
        }
      />
      {errorText || helpText ? (
        <HelperText type={errorText ? 'error' : 'info'}>{errorText || helpText}</HelperText>
      ) : null}
    </StyledViewField>
  )
}
