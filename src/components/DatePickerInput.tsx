import {type Ref, useImperativeHandle, useRef, useState} from 'react'
import {Keyboard} from 'react-native'
import {Button} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {TOUCHABLE} from '@/ui-kit/Touchable'
import {toDeviceClock} from '@/utils/companyClock'

import {DatePicker} from './DatePicker'
import {PickerInput, type PickerInputProps} from './PickerInput'

export type DatePickerInputHandle = {
  /** Opens the picker, as a press on the field does. */
  focus: () => void
  blur: () => void
}

export type DatePickerInputProps = Omit<PickerInputProps, 'value' | 'onChange' | 'onPress' | 'onClear'> & {
  value?: Date
  /** Called with the chosen date, or with undefined when the user has cleared the field. */
  onChange: (date?: Date) => void
  /** The heading of the sheet with the picker. Devices that open a dialog for the picker don't show it. */
  title?: string
  ref?: Ref<DatePickerInputHandle>
}

/** A field for a day. A press opens the device's own picker. */
export function DatePickerInput({value, onChange, title, ref, ...inputProps}: DatePickerInputProps) {
  const sheet = useRef<ActionSheetHandle>(null)
  const [workingDate, setWorkingDate] = useState(() => value ?? new Date())
  const [isDialogOpen, setIsDialogOpen] = useState(false)

  const open = () => {
    if (inputProps.disabled) return
    if (dateTimePicker.opensDialog) setIsDialogOpen(true)
    else sheet.current?.setModalVisible(true)
    Keyboard.dismiss()
  }
  const close = () => sheet.current?.setModalVisible(false)
  useImperativeHandle(ref, () => ({focus: open, blur: close}))

  const takeFromDialog = (date: Date) => {
    setIsDialogOpen(false)
    setWorkingDate(date)
    onChange(date)
  }
  const save = () => {
    onChange(workingDate)
    close()
  }

  return (
    <>
      <PickerInput
        {...inputProps}
        value={value ? toDeviceClock(value).toLocaleDateString() : ''}
        onPress={open}
        onClear={() => onChange(undefined)}
        testID="date-picker-text-input"
        pressableTestID="date-picker-input-pressable"
      />
      {isDialogOpen && (
        <DatePicker
          isVisible
          mode="date"
          chosenDate={workingDate}
          setDate={takeFromDialog}
          onCancel={() => setIsDialogOpen(false)}
        />
      )}
      {!dateTimePicker.opensDialog && (
        <ActionSheet setRef={sheet} title={title ?? ''}>
          <StyledViewButtons>
            <Button contentStyle={TOUCHABLE} onPress={close} testID="cancel-button">
              Cancel
            </Button>
            <Button contentStyle={TOUCHABLE} onPress={save}>
              Save
            </Button>
          </StyledViewButtons>
          <StyledViewCentred>
            <DatePicker isVisible mode="date" chosenDate={workingDate} setDate={setWorkingDate} />
          </StyledViewCentred>
        </ActionSheet>
      )}
    </>
  )
}

const StyledViewCentred = styled.View`
  align-items: center;
`
const StyledViewButtons = styled.View`
  flex-direction: row;
  justify-content: space-between;
`
