import type {WorkOrder} from '@/api-types/workOrders'
import type {Section} from '@/components/groupRows'

/** "Open ( 3 )" first, and then what is further on its way. The rows of each keep their order. */
export function groupByStatus<Row extends Pick<WorkOrder, 'status'>>(rows: Row[]): Section<Row>[] {
  const stages = new Map(rows.map(({status}) => [status?.id, status?.name ?? 'No Status']))
  return [...stages]
    .sort(([one = Infinity], [other = Infinity]) => one - other)
    .map(([id, name]) => {
      const data = rows.filter(({status}) => status?.id === id)
      return {title: `${name} ( ${data.length} )`, data}
    })
}
