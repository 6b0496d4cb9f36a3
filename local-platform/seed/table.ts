/** Reads a text table with rows like "a | b | c". The first row names the columns. */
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
