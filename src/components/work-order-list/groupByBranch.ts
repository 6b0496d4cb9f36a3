import type {WorkOrder} from '@/api-types/workOrders'
import {groupRows, type Section} from '@/components/groupRows'

export const groupByBranch = <Row extends Partial<Pick<WorkOrder, 'branch'>>>(rows: Row[]): Section<Row>[] =>
  groupRows(rows, ({branch}) => branch?.name || 'No Branch').map(section => ({
    ...section,
    count: section.data.length,
  }))
