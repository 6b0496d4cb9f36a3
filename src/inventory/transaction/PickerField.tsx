import {type ReactElement, useState} from 'react'
import {Keyboard} from 'react-native'

import {DetailLineItem} from '@/components/DetailLineItem'
import {useSurface} from '@/ui-kit/surface'

type Props = {
  label: string
  value: string
  /** Draws the picker. It is mounted only while it is open, so that it starts anew each time. */
  drawPicker: (close: () => void) => ReactElement
}

/** A row of the form, and the picker that it opens. */
export function PickerField({label, value, drawPicker}: Props) {
  const {primaryBlue} = useSurface()
  const [isOpen, setIsOpen] = useState(false)
  const open = () => {
    Keyboard.dismiss()
    setIsOpen(true)
  }
  return (
    <>
      <DetailLineItem
        label={label}
        value={value}
        onPress={open}
        valueStyle={{color: primaryBlue}}
        containerStyle={{minHeight: 48}}
      />
      {isOpen && drawPicker(() => setIsOpen(false))}
    </>
  )
}
