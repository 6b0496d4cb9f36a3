import {useState} from 'react'
import {View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {Button} from '@/ui-kit/Button'

import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import type {ActiveEntry} from '../queries/activeEntry'
import {reloadTimeCards} from '../queries/userEntries'
import {ChangeableDay} from './ChangeableDay'

type Props = {
  /** An instant on the day. The form starts from it if the entry has no times of its own. */
  day: string
  /** The day, such as "2026-12-17". */
  ISO8601Day: string
  /** The entry to change. Without it, the form adds time. */
  entryToRevise?: ActiveEntry
  buttonTitle: string
  formTitle: string
  heapClickEvent: string
  onEntrySaved?: () => void
  /** Hides the button. A form that is already open stays open. */
  isHidden?: boolean
}

/** A button that opens the form for the time of a day, if that time can still be changed. */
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
