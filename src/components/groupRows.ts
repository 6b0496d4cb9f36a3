/** Rows of a list under one heading. */
export type Section<Row> = {
  title: string
  /** Stands at the right end. */
  count?: number
  data: Row[]
}

/** Sections come in the order of their first row, and the rows of each keep their order. */
export function groupRows<Row>(rows: Row[], titleOf: (row: Row) => string): Section<Row>[] {
  const sections = new Map<string, Row[]>()
  for (const row of rows) {
    const title = titleOf(row)
    const section = sections.get(title)
    if (section) section.push(row)
    else sections.set(title, [row])
  }
  return Array.from(sections, ([title, data]) => ({title, data}))
}
