import type {KeyboardTypeOptions} from 'react-native'
import {HelperText, TextInput} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {TOUCHABLE_ICON} from './InspectionComplete.styles'

type Props = {
  label: string
  value: string
  onChangeText: (text: string) => void
  placeholder?: string
  keyboardType?: KeyboardTypeOptions
  /** Tells what is wrong with the text. */
  errorText?: string
  /** Stands there while nothing is wrong. */
  helpText?: string
  disabled?: boolean
}

const StyledViewField = styled.View`
  align-self: stretch;
`

/** A text field with a cross that empties it. */
export function TextInputClearable({
  label,
  value,
  onChangeText,
  placeholder,
  keyboardType = 'default',
  errorText,
  helpText,
  disabled = false,
}: Props) {
  return (
    <StyledViewField>
      <TextInput
        mode="outlined"
        label={label}
        accessibilityLabel={label}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        keyboardType={keyboardType}
        error={Boolean(errorText)}
        disabled={disabled}
        testID="text-input-clearable"
        right={
          <TextInput.Icon
            icon="close"
            style={TOUCHABLE_ICON}
            onPress={() => onChangeText('')}
            disabled={disabled}
            accessibilityLabel={`Clear ${label}`}
            testID="text-input-clearable-clear"
          />
        }
      />
      {errorText || helpText ? (
        <HelperText type={errorText ? 'error' : 'info'}>{errorText || helpText}</HelperText>
      ) : null}
    </StyledViewField>
  )
}
