import {useRef} from 'react'

import {getFormattedDate} from '@/api/rules/workOrderRules'
import {DetailLineItem} from '@/components/DetailLineItem'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {DateSheet} from '../details/details-card/DateSheet'

type Props = {selectedDateCompleted: Date; setSelectedDateCompleted: (date: Date) => void}

/** Shows in a row when the work was done. A press opens a sheet to choose an earlier time. */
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
        canConfirm
        save={setSelectedDateCompleted}
        setRef={sheet}
      />
    </>
  )
}
