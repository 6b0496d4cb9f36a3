import {useRef} from 'react'

import {getFormattedDate} from '@/api/rules/workOrderRules'
import {DetailLineItem} from '@/components/DetailLineItem'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {DateSheet} from '../details/details-card/DateSheet'

type Props = {selectedDateCompleted: Date; setSelectedDateCompleted: (date: Date) => void}

/** A row with the moment at which the work was done. A press offers any earlier one. */
export function DateCompletedPicker({selectedDateCompleted, setSelectedDateCompleted}: Props) {
  const sheet = useRef<ActionSheetHandle>(null)
  return (
    <>
      <DetailLineItem
        label="Date Completed"
        value={getFormattedDate(selectedDateCompleted)}
        onPress={() => sheet.current?.setModalVisible()}
      />
      <DateSheet
        title="Set Date Completed"
        storedDate={selectedDateCompleted.toISOString()}
        limit="not in the future"
        save={setSelectedDateCompleted}
        setRef={sheet}
      />
    </>
  )
}
