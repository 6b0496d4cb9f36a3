/** Records by id. */
export type Table<Row> = Record<string, Row>

const isList = Array.isArray
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !isList(value)

/**
 * Whether two values have equal content. The functions of this file use it to keep a stored object whose content hasn't
 * changed. A screen draws a row again if its record is another object: so an update of a hundred assets draws only
 * those assets again that have changed.
 */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (isList(a) && isList(b)) return a.length === b.length && a.every((item, index) => isSame(item, b[index]))
  if (!isRecord(a) || !isRecord(b)) return false
  for (const key in a) if (!isSame(a[key], b[key])) return false
  for (const key in b) if (!(key in a)) return false
  return true
}

/** Returns the incoming value, or the stored one if both have equal content. */
export const newest = <Value>(stored: Value, incoming: Value) =>
  isSame(stored, incoming) ? stored : incoming

/** Merges a record into the stored one. Fields that are missing in the incoming record stay. */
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

/** Whether two records describe different things, because one of their ids differs. */
const isOther = (stored: Record<string, unknown>, incoming: Record<string, unknown>) =>
  Object.entries(incoming).some(
    ([field, id]) => id !== undefined && id !== stored[field] && field in stored && /^(.*_)?id$/.test(field),
  )

/**
 * Merges nested records too, unless their ids differ: a new tracker must not get the name of the old one. Lists are
 * replaced, because lists that are merged by position would keep removed items.
 */
function mergeNested<Value>(stored: Value, incoming: Value): Value {
  return isRecord(stored) && isRecord(incoming) && !isOther(stored, incoming)
    ? mergeFields<typeof stored>(stored, incoming, mergeNested)
    : newest(stored, incoming)
}

/** Merges a record into its row. Ids in it may differ, as after a change of the tracker: it is still the same asset. */
const mergeRow = <Row>(stored: Row, incoming: Row) =>
  isRecord(stored) && isRecord(incoming)
    ? mergeFields<typeof stored>(stored, incoming, mergeNested)
    : incoming

/** The keys that a record without an id gets in a table. */
const NO_ID = ['undefined', 'null']

/** Removes records without an id: nothing could find them again, and the next one would be merged into them. */
export function withIds<Row>(rows: Table<Row> = {}) {
  if (!NO_ID.some(key => key in rows)) return rows
  return Object.fromEntries(Object.entries(rows).filter(([id]) => !NO_ID.includes(id)))
}

/** Merges incoming records into the stored records with the same ids. Fields that are missing in them stay. */
export const mergeRows = <Row>(table: Table<Row>, incoming?: Table<Row>) =>
  mergeFields(table, withIds(incoming), mergeRow)

/** Returns the incoming value, but with the stored objects in all places where the content hasn't changed. */
function withStoredParts<Value>(stored: Value, incoming: Value): Value {
  if (isSame(stored, incoming)) return stored
  if (isList(stored) && isList(incoming))
    return incoming.map((item, index) => withStoredParts(stored[index], item)) as Value
  if (!isRecord(stored) || !isRecord(incoming)) return incoming
  const fields = Object.entries(incoming).map(([key, value]) => [key, withStoredParts(stored[key], value)])
  return Object.fromEntries(fields) as Value
}

/** Replaces the stored records with the same ids as a whole. Fields that are missing in the incoming records go. */
export const replaceRows = <Row>(table: Table<Row>, incoming?: Table<Row>) =>
  mergeFields(table, withIds(incoming), withStoredParts)

export function withoutRow<Row>(table: Table<Row>, id: number | string): Table<Row> {
  const {[id]: _, ...others} = table
  return others
}

/** Makes a table from a list. If two records have the same id, the later one stays. */
export const tableBy = <Row extends object>(idField: keyof Row, rows: Row[]) =>
  withIds(Object.fromEntries(rows.map(row => [row[idField], row]))) as Table<Row>
