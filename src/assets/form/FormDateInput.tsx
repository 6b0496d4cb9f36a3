import {View} from 'react-native'
import {HelperText, TextInput} from 'react-native-paper'

import {DatePickerInput, type DatePickerInputProps} from '@/components/DatePickerInput'
import {TOUCHABLE_ICON} from '@/ui-kit/Touchable'
import {toNoon} from '@/utils/companyClock'

type Props = DatePickerInputProps & {
  /** What is wrong with the day. */
  errorText?: string
  /** Shown if there is no `errorText`. */
  helpText?: string
  /** Called after the user has chosen a day, but not after clearing it. */
  onValueSelected?: (day: Date) => void
}

/** A form field for a date. */
export function FormDateInput({errorText, helpText, onChange, onValueSelected, ...inputProps}: Props) {
  const change = (picked?: Date) => {
    // At noon, because an evening in America is already the next day in UTC.
    const day = picked && toNoon(picked)
    onChange(day)
    if (day) onValueSelected?.(day)
  }
  return (
    <View>
      <DatePickerInput
        {...inputProps}
        onChange={change}
        error={Boolean(errorText)}
        left={
          <TextInput.Icon
            icon="calendar-today"
            style={TOUCHABLE_ICON}
            disabled={inputProps.disabled}
            aria-hidden
          />
        }
      />
      {errorText || helpText ? (
        <HelperText type={errorText ? 'error' : 'info'}>{errorText || helpText}</HelperText>
      ) : null}
    </View>
  )
}
