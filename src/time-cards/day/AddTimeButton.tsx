import {useState} from 'react'
import {View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {Button} from '@/ui-kit/Button'

import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import type {ActiveEntry} from '../queries/activeEntry'
import {reloadTimeCards} from '../queries/userEntries'
import {ChangeableDay} from './ChangeableDay'

type Props = {
  /** The instant that the form starts from, if the entry has no times of its own. */
  day: string
  /** The same day as the calendar writes it. */
  ISO8601Day: string
  /** Without one, time is added. */
  entryToRevise?: ActiveEntry
  buttonTitle: string
  formTitle: string
  heapClickEvent: string
  onEntrySaved?: () => void
  /** There is nothing left to open the form for. A form that is open stays. */
  isHidden?: boolean
}

/** Opens the form for the time of a day, if that may still be changed. */
export function AddTimeButton({
  day,
  ISO8601Day,
  entryToRevise,
  buttonTitle,
  formTitle,
  heapClickEvent,
  onEntrySaved,
  isHidden = false,
}: Props) {
  const [isFormOpen, setIsFormOpen] = useState(false)

  const open = () => {
    heapEvent(heapClickEvent)
    setIsFormOpen(true)
  }
  const finish = async () => {
    await reloadTimeCards()
    onEntrySaved?.()
  }
  return (
    <View style={{paddingHorizontal: 16, paddingVertical: 12}}>
      {!isHidden && (
        <ChangeableDay ISO8601Day={ISO8601Day} title={buttonTitle}>
          <Button title={buttonTitle} buttonType="primary" onPress={open} />
        </ChangeableDay>
      )}
      {isFormOpen && (
        <TimeEntryModal
          isVisible
          isReviseMode
          title={formTitle}
          day={day}
          currentTimeEntry={entryToRevise}
          cancelPress={() => setIsFormOpen(false)}
          onEntrySaved={finish}
        />
      )}
    </View>
  )
}
