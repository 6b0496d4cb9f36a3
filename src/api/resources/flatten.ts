import type {EntityTables, Flattened} from '@/store/entities'

/** A kind of record: the table that it belongs to, the field with its id, and the records nested in it. */
export type Schema<Record extends object = any> = {
  table: keyof EntityTables
  idOf: (record: any) => number | undefined
  relations: {[field: string]: Schema | [Schema]}
  /** Makes the fields of the row, where they are not just those of the record. The record around it may add some. */
  decorate?: (record: Record, parent: any) => Record
}

type Tables = {[table: string]: {[id: string]: any}}

const isMissing = (value: unknown) => value === undefined || value === null

/**
 * Takes an answer apart for the store: each record goes into the table of its kind, and its id stays in its place. Of
 * two records with one id, the later lies over the earlier. A record without its id is left out.
 */
export function flatten<Record extends object>(record: Record, schema: Schema<Record>): Flattened<number>
export function flatten<Record extends object>(
  records: Record[],
  schema: [Schema<Record>],
): Flattened<number[]>
export function flatten(answer: unknown, schema: Schema | [Schema]) {
  const entities: Tables = {}

  function file(record: any, kind: Schema, parent?: object) {
    if (typeof record !== 'object' || record === null) return record
    const id = kind.idOf(record)
    if (isMissing(id)) return undefined
    const table = (entities[kind.table] ??= {})
    const fields = kind.decorate ? kind.decorate(record, parent) : record
    // A spread copies several times faster than `assign`, and most records come once.
    const row = table[id!] ? Object.assign(table[id!], fields) : (table[id!] = {...fields})
    for (const field in kind.relations) {
      if (!isMissing(record[field])) row[field] = fileAll(record[field], kind.relations[field], record)
    }
    return id
  }

  const fileAll = (value: any, kind: Schema | [Schema], parent?: object) =>
    Array.isArray(kind)
      ? value.map((record: unknown) => file(record, kind[0], parent)).filter((id: unknown) => !isMissing(id))
      : file(value, kind, parent)

  return {result: fileAll(answer, schema), entities}
}

/** Puts a record together again, from the tables of all slices that hold a part of it. */
export function rebuild<Record extends object>(
  id: number | string | undefined | null,
  {table, relations}: Schema<Record>,
  tables: EntityTables,
): Record | undefined {
  const row = (tables as Tables)[table]?.[id ?? '']
  if (!row) return undefined
  const record = {...row}
  for (const field in relations) {
    const kind = relations[field]
    if (isMissing(record[field])) continue
    record[field] = Array.isArray(kind)
      ? record[field].flatMap((nestedId: number) => rebuild(nestedId, kind[0], tables) ?? [])
      : rebuild(record[field], kind, tables)
  }
  return record
}
