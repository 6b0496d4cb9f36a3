/** Records by id. */
export type Table<Row> = Record<string, Row>

const isList = Array.isArray
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !isList(value)

/**
 * The merges below keep every object whose content stays the same. A screen redraws a row only when its record
 * is another object, so an update of a hundred assets redraws what has changed and nothing else.
 */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (isList(a) && isList(b)) return a.length === b.length && a.every((item, index) => isSame(item, b[index]))
  if (!isRecord(a) || !isRecord(b)) return false
  for (const key in a) if (!isSame(a[key], b[key])) return false
  for (const key in b) if (!(key in a)) return false
  return true
}

export const newest = <Value>(stored: Value, incoming: Value) =>
  isSame(stored, incoming) ? stored : incoming

/** Lays the incoming fields over the stored ones; a field that doesn't come stays. */
export function mergeFields<Fields extends object>(
  stored: Fields,
  incoming: Partial<Fields>,
  mergeValue: <Value>(stored: Value, incoming: Value) => Value = newest,
): Fields {
  let merged = stored
  for (const key in incoming) {
    const value = incoming[key]
    if (value === undefined) continue
    const mergedValue = mergeValue(stored[key], value)
    if (mergedValue === stored[key]) continue
    if (merged === stored) merged = {...stored}
    merged[key] = mergedValue
  }
  return merged
}

/** Whether an id tells that these are two things, not two views of one. */
const isOther = (stored: Record<string, unknown>, incoming: Record<string, unknown>) =>
  Object.entries(incoming).some(
    ([field, id]) => id !== undefined && id !== stored[field] && field in stored && /^(.*_)?id$/.test(field),
  )

/**
 * Merges records within records too, unless another one has taken their place: a new tracker hasn't the name of the old
 * one. Lists are replaced: merged by position, they would keep what was removed.
 */
function mergeNested<Value>(stored: Value, incoming: Value): Value {
  return isRecord(stored) && isRecord(incoming) && !isOther(stored, incoming)
    ? mergeFields<typeof stored>(stored, incoming, mergeNested)
    : newest(stored, incoming)
}

/** A row stays the same thing, whatever its ids refer to by now. */
const mergeRow = <Row>(stored: Row, incoming: Row) =>
  isRecord(stored) && isRecord(incoming)
    ? mergeFields<typeof stored>(stored, incoming, mergeNested)
    : incoming

/** Flattening files a record without an id under one of these. */
const NO_ID = ['undefined', 'null']

/** Nothing can find a record without an id again, and the next one would be merged into it. */
export function withIds<Row>(rows: Table<Row> = {}) {
  if (!NO_ID.some(key => key in rows)) return rows
  return Object.fromEntries(Object.entries(rows).filter(([id]) => !NO_ID.includes(id)))
}

/** Lays the fields of incoming records over those of the stored records with the same ids. */
export const mergeRows = <Row>(table: Table<Row>, incoming?: Table<Row>) =>
  mergeFields(table, withIds(incoming), mergeRow)

/** The incoming value, made of the stored parts wherever these are the same. */
function withStoredParts<Value>(stored: Value, incoming: Value): Value {
  if (isSame(stored, incoming)) return stored
  if (isList(stored) && isList(incoming))
    return incoming.map((item, index) => withStoredParts(stored[index], item)) as Value
  if (!isRecord(stored) || !isRecord(incoming)) return incoming
  const fields = Object.entries(incoming).map(([key, value]) => [key, withStoredParts(stored[key], value)])
  return Object.fromEntries(fields) as Value
}

/** Puts incoming records in the place of the stored records with the same ids. */
export const replaceRows = <Row>(table: Table<Row>, incoming?: Table<Row>) =>
  mergeFields(table, withIds(incoming), withStoredParts)

export function withoutRow<Row>(table: Table<Row>, id: number | string): Table<Row> {
  const {[id]: _, ...others} = table
  return others
}

/** A list as a table; of two records with one id the later stays. */
export const tableBy = <Row extends object>(idField: keyof Row, rows: Row[]) =>
  withIds(Object.fromEntries(rows.map(row => [row[idField], row]))) as Table<Row>
