import {useState} from 'react'
import {Keyboard} from 'react-native'

import {DatePicker} from '@/components/DatePicker'
import {DetailLineItem} from '@/components/DetailLineItem'
import {dateTimePicker} from '@/platform/dateTimePicker'

import {getFormattedDate} from '../workOrderRules'

type Props = {selectedDateCompleted: Date; setSelectedDateCompleted: (date: Date) => void}

/** A row with the moment at which the work was done. A press offers any earlier one. */
export function DateCompletedPicker({selectedDateCompleted, setSelectedDateCompleted}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const toggle = () => {
    Keyboard.dismiss()
    setIsOpen(!isOpen)
  }
  return (
    <>
      <DetailLineItem
        label="Date Completed"
        value={getFormattedDate(selectedDateCompleted)}
        onPress={toggle}
      />
      {isOpen && (
        <DatePicker
          isVisible
          chosenDate={selectedDateCompleted}
          maximumDate={new Date()}
          setDate={date => {
            setSelectedDateCompleted(date)
            if (dateTimePicker.opensDialog) setIsOpen(false)
          }}
          onCancel={() => setIsOpen(false)}
        />
      )}
    </>
  )
}
