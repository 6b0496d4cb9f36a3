import type {WorkOrder} from '@/api-types/workOrders'

export type Section<Row> = {
  title: string
  /** Stands at the right end. */
  count?: number
  data: Row[]
}

/** Branches come in the order of their first row, and the rows of each keep their order. */
export function groupByBranch<Row extends Partial<Pick<WorkOrder, 'branch'>>>(rows: Row[]): Section<Row>[] {
  const sections = new Map<string, Row[]>()
  for (const row of rows) {
    const title = row.branch?.name || 'No Branch'
    const section = sections.get(title)
    if (section) section.push(row)
    else sections.set(title, [row])
  }
  return Array.from(sections, ([title, data]) => ({title, count: data.length, data}))
}
