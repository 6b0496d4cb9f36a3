import type {ReactNode} from 'react'
import {View} from 'react-native'
import {HelperText} from 'react-native-paper'

import {PickerInput, type PickerInputProps} from '@/components/PickerInput'
import {ArrowDownSLineIcon} from '@/ui-kit/icons/iconKit'
import {Modal} from '@/ui-kit/Modal'

type Props = Pick<PickerInputProps, 'value' | 'onClear' | 'disabled' | 'multiline'> & {
  label: string
  helpText?: string
  /** The title above the options. */
  title: string
  isOpen: boolean
  setIsOpen: (isOpen: boolean) => void
  /** The options. They are mounted only while the picker is open. */
  children: ReactNode
}

/** A field of the asset form that is filled from a list. */
export const PickerField = ({title, isOpen, setIsOpen, helpText, children, ...inputProps}: Props) => (
  <View>
    <PickerInput
      {...inputProps}
      onPress={() => setIsOpen(true)}
      drawEmptyIcon={color => <ArrowDownSLineIcon fill={color} />}
    />
    {helpText && <HelperText type="info">{helpText}</HelperText>}
    <Modal title={title} isVisible={isOpen} close={() => setIsOpen(false)} roundedEdges={false}>
      {children}
    </Modal>
  </View>
)

/** Makes a function that returns the open state of each picker in a form. Only one picker is open at a time. */
export const pickersOf =
  <Name extends string>(openPicker: Name | undefined, setOpenPicker: (name?: Name) => void) =>
  (name: Name) => ({
    isOpen: openPicker === name,
    setIsOpen: (isOpen: boolean) => setOpenPicker(isOpen ? name : undefined),
  })
