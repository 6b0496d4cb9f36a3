import {memo, type ReactElement, useCallback} from 'react'

import type {WorkOrder} from '@/api-types/workOrders'
import type {Section} from '@/components/groupRows'
import {Notice} from '@/components/Notice'
import {RecordList} from '@/components/RecordList'

import {WorkOrderRowItem} from './WorkOrderRowItem'
import {WorkOrderRowLoading} from './WorkOrderRowLoading'

/** A user can be assigned to a work order several times. `assignment_id` then tells the rows apart. */
export type WorkOrderRow = WorkOrder & {assignment_id?: number}

type Props = {
  /** The work orders, in the order in which they are shown. */
  workOrders: WorkOrderRow[]
  /** The list is loading for the first time. Shows placeholders instead of rows. */
  isLoading: boolean
  /** The first load has failed. */
  hasFailed?: boolean
  /** The last refresh has failed. */
  isOutdated?: boolean
  /** Loads the list again. */
  getWorkOrders: () => Promise<unknown>
  branchSelected?: boolean
  allSegmentLabel?: string
  emptyText?: string
  /** Puts the rows under headings. */
  groupBy?: (workOrders: WorkOrderRow[]) => Section<WorkOrderRow>[]
  keyExtractorField?: 'id' | 'assignment_id'
  onWorkOrderPress?: (workOrder: WorkOrderRow) => void
  onLongWorkOrderPress?: (workOrder: WorkOrderRow) => void
  /** Draws a row. Without it, the list draws its usual rows. */
  renderItem?: (info: {item: WorkOrderRow}) => ReactElement
}

/** A list of work orders or inspections. */
export const WorkOrdersList = memo(function WorkOrdersList({
  workOrders,
  isLoading,
  hasFailed,
  isOutdated,
  getWorkOrders,
  branchSelected = false,
  allSegmentLabel = 'Work Orders',
  emptyText = `There are no available ${allSegmentLabel}`,
  groupBy,
  keyExtractorField = 'id',
  onWorkOrderPress,
  onLongWorkOrderPress,
  renderItem,
}: Props) {
  const drawRow = useCallback(
    ({item}: {item: WorkOrderRow}) =>
      item.limited_visibility ? (
        <WorkOrderRowItem workOrder={item} disabled />
      ) : (
        <WorkOrderRowItem workOrder={item} onPress={onWorkOrderPress} onLongPress={onLongWorkOrderPress} />
      ),
    [onWorkOrderPress, onLongWorkOrderPress],
  )

  if (!branchSelected) return <Notice text="Please select a Branch" />
  return (
    <RecordList
      name={allSegmentLabel.toLowerCase()}
      rows={workOrders}
      keyOf={workOrder => String(workOrder[keyExtractorField] ?? '')}
      renderItem={renderItem ?? drawRow}
      groupBy={groupBy}
      isLoading={isLoading}
      placeholder={<WorkOrderRowLoading />}
      hasFailed={hasFailed}
      isOutdated={isOutdated}
      reload={getWorkOrders}
      empty={<Notice text={emptyText} />}
    />
  )
})

export default WorkOrdersList
