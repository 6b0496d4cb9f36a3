import {useRef} from 'react'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {getFormattedDates} from '@/api/rules/workOrderRules'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {saveField} from '../saveField'
import {DateSheet} from './DateSheet'
import {DetailsRow} from './DetailsRow'

type Props = {workOrder: WorkOrder}

/** Shows when the work order was created, for when it is planned, and when it was completed. */
export function Dates({workOrder}: Props) {
  const {dateCreated, scheduledDate, dueDate, dateCompleted} = getFormattedDates(workOrder)
  return (
    <>
      <DetailsRow label="Date Created" value={dateCreated} />
      <DateRow
        workOrder={workOrder}
        field="scheduled_date"
        label="Scheduled Start"
        value={scheduledDate}
        title="Set Scheduled Start Date"
        touch="touchScheduledStart"
      />
      <DateRow
        workOrder={workOrder}
        field="due_date"
        label="Scheduled End"
        value={dueDate}
        title="Set Scheduled End Date"
        touch="touchScheduledEnd"
      />
      {dateCompleted && (
        <DateRow
          workOrder={workOrder}
          field="date_completed"
          label="Date Completed"
          value={dateCompleted}
          title="Set Date Completed"
          touch="touchDateCompleted"
        />
      )}
    </>
  )
}

type DateRowProps = Props & {
  field: 'scheduled_date' | 'due_date' | 'date_completed'
  label: string
  value: string
  title: string
  touch: 'touchScheduledStart' | 'touchScheduledEnd' | 'touchDateCompleted'
}

function DateRow({workOrder, field, label, value, title, touch}: DateRowProps) {
  const {id, work_order_type_id} = workOrder
  const dispatch = useAppDispatch()
  const sheet = useRef<ActionSheetHandle>(null)

  const open = () => {
    getWorkOrderTypeEvents(work_order_type_id)[touch]({workorder_id: id})
    sheet.current?.setModalVisible()
  }
  return (
    <>
      <DetailsRow label={label} value={value} onPress={open} />
      <DateSheet
        title={title}
        storedDate={workOrder[field]}
        limit={field === 'date_completed' ? 'not in the future' : 'not earlier'}
        save={date => dispatch(saveField(id, {[field]: date.toISOString()}))}
        setRef={sheet}
      />
    </>
  )
}
