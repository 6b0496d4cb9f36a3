import type {WorkOrder} from '@/api-types/workOrders'
import type {Section} from '@/components/groupRows'

/**
 * Groups work orders by status, in the order of the status ids: "Open ( 3 )" comes first. In each group,
 * the rows keep their order.
 */
export function groupByStatus<Row extends Pick<WorkOrder, 'status'>>(rows: Row[]): Section<Row>[] {
  const stages = new Map(rows.map(({status}) => [status?.id, status?.name ?? 'No Status']))
  return [...stages]
    .sort(([one = Infinity], [other = Infinity]) => one - other)
    .map(([id, name]) => {
      const data = rows.filter(({status}) => status?.id === id)
      return {title: `${name} ( ${data.length} )`, data}
    })
}
