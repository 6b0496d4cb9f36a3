import {BottomSheetBackdrop, BottomSheetModal, BottomSheetView} from '@gorhom/bottom-sheet'
import {type Ref, useImperativeHandle, useRef, useState} from 'react'
import {Keyboard} from 'react-native'
import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {TOUCHABLE} from '@/ui-kit/Touchable'
import {toDeviceClock} from '@/utils/companyClock'

import {DatePicker} from './DatePicker'
import {PickerInput, type PickerInputProps} from './PickerInput'

export type DatePickerInputHandle = {
  /** Opens the picker, as a press does. */
  focus: () => void
  blur: () => void
}

export type DatePickerInputProps = Omit<PickerInputProps, 'value' | 'onChange' | 'onPress' | 'onClear'> & {
  value?: Date
  /** Without a date: the field was cleared. */
  onChange: (date?: Date) => void
  /** The heading over a picker that comes without a window of its own. */
  title?: string
  ref?: Ref<DatePickerInputHandle>
}

/** A text field for a day, which the device's picker fills. */
export function DatePickerInput({value, onChange, title, ref, ...inputProps}: DatePickerInputProps) {
  const {colors} = useAppTheme()
  const sheet = useRef<BottomSheetModal>(null)
  const [workingDate, setWorkingDate] = useState(() => value ?? new Date())
  const [isDialogOpen, setIsDialogOpen] = useState(false)

  const open = () => {
    if (inputProps.disabled) return
    if (dateTimePicker.opensDialog) setIsDialogOpen(true)
    else sheet.current?.present()
    Keyboard.dismiss()
  }
  const close = () => sheet.current?.dismiss()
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
        <BottomSheetModal
          ref={sheet}
          snapPoints={['80%']}
          enableDynamicSizing={false}
          backgroundStyle={{backgroundColor: colors.surface}}
          handleIndicatorStyle={{backgroundColor: colors.onSurfaceVariant}}
          backdropComponent={props => (
            <BottomSheetBackdrop {...props} appearsOnIndex={0} disappearsOnIndex={-1} />
          )}
        >
          <BottomSheetView>
            <StyledViewCentred>
              <Text variant="titleMedium">{title}</Text>
            </StyledViewCentred>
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
          </BottomSheetView>
        </BottomSheetModal>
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
