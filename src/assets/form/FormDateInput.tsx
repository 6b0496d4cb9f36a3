import {View} from 'react-native'
import {HelperText, TextInput} from 'react-native-paper'

import {DatePickerInput, type DatePickerInputProps} from '@/components/DatePickerInput'
import {TOUCHABLE_ICON} from '@/ui-kit/Touchable'
import {toNoon} from '@/utils/companyClock'

type Props = DatePickerInputProps & {
  /** Tells what is wrong with the day. */
  errorText?: string
  /** Stands there while nothing is wrong. */
  helpText?: string
  /** A day was chosen, not taken back. */
  onValueSelected?: (day: Date) => void
}

/** A field of a form for a day. */
export function FormDateInput({errorText, helpText, onChange, onValueSelected, ...inputProps}: Props) {
  const change = (picked?: Date) => {
    // An evening in America is the next day for whoever reads it in Greenwich's time.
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
