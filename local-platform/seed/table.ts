/** Reads rows of texts, "a | b | c", under the names of their columns. */
export function table<Column extends string>(text: string) {
  const [columns, ...rows] = text
    .trim()
    .split('\n')
    .map(line => line.split('|').map(cell => cell.trim()))
  return rows.map(
    cells =>
      Object.fromEntries(columns.map((column, i) => [column, cells[i] ?? ''])) as Record<Column, string>,
  )
}
