import type {EntityTables, Flattened} from '@/store/entities'

/** A kind of record: the table that it belongs to, the field with its id, and the records nested in it. */
export type Schema<Record extends object = any> = {
  table: keyof EntityTables
  idOf: (record: any) => number | undefined
  relations: {[field: string]: Schema | [Schema]}
  /** Makes the fields of the row, if they differ from those of the record. `parent` is the record around it. */
  decorate?: (record: Record, parent: any) => Record
}

type Tables = {[table: string]: {[id: string]: any}}

const isMissing = (value: unknown) => value === undefined || value === null

/**
 * Splits an answer into tables for the store. Each record goes into the table of its kind, and leaves its id in its
 * place. If two records have the same id, the fields of the later one replace those of the earlier one. Records without
 * an id are left out.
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
    // Most records come only once. For them a spread is used, which copies several times faster than `assign`.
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

/** Puts a flattened record together again. `tables` must contain all tables that hold a part of it. */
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
