/** Rows of a list under one heading. */
export type Section<Row> = {
  title: string
  /** Shown at the right end of the heading. */
  count?: number
  data: Row[]
}

/** Groups rows by title. Sections are in the order of their first rows, and rows keep their order in them. */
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
