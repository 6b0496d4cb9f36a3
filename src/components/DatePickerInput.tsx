import {BottomSheetBackdrop, BottomSheetModal, BottomSheetView} from '@gorhom/bottom-sheet'
import {type ComponentProps, type Ref, useImperativeHandle, useRef, useState} from 'react'
import {Keyboard, Pressable, StyleSheet, View} from 'react-native'
import {Button, Text, TextInput} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {CloseLineIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'
import {toDeviceClock} from '@/utils/companyClock'

import {DatePicker} from './DatePicker'

export type DatePickerInputHandle = {
  /** Opens the picker, as a press does. */
  focus: () => void
  blur: () => void
}

export type DatePickerInputProps = Omit<
  ComponentProps<typeof TextInput>,
  'value' | 'onChange' | 'ref' | 'theme'
> & {
  value?: Date
  /** Without a date: the field was cleared. */
  onChange: (date?: Date) => void
  /** The heading over a picker that comes without a window of its own. */
  title?: string
  ref?: Ref<DatePickerInputHandle>
}

const CLEAR_ICON_WIDTH = 52
const TOUCHABLE = {minHeight: MIN_TOUCH_SIZE}

/** A text field for a day, which the device's picker fills. */
export function DatePickerInput({value, onChange, title, ref, ...inputProps}: DatePickerInputProps) {
  const {colors} = useAppTheme()
  const sheet = useRef<BottomSheetModal>(null)
  const [workingDate, setWorkingDate] = useState(() => value ?? new Date())
  const [isDialogOpen, setIsDialogOpen] = useState(false)
  const {disabled, label} = inputProps

  const open = () => {
    if (disabled) return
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

  const text = value ? toDeviceClock(value).toLocaleDateString() : ''
  return (
    <>
      <View>
        <TextInput
          mode="outlined"
          {...inputProps}
          value={text}
          editable={false}
          // The press area over it speaks for both.
          aria-hidden
          tabIndex={-1}
          testID="date-picker-text-input"
          right={
            value && (
              <TextInput.Icon
                icon={() => <CloseLineIcon fill={colors.onSurface} testID="close" />}
                onPress={() => onChange(undefined)}
                disabled={disabled}
                accessibilityLabel="Clear date"
              />
            )
          }
        />
        <Pressable
          style={[StyleSheet.absoluteFill, value && {right: CLEAR_ICON_WIDTH}]}
          onPress={open}
          disabled={disabled}
          accessibilityRole="button"
          accessibilityLabel={[label, text].filter(part => typeof part === 'string' && part).join(', ')}
          testID="date-picker-input-pressable"
        />
      </View>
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
