/** The requested fields. If the value of a field is undefined, the field is requested with everything in it. */
export type FieldMask = Map<string, FieldMask | undefined>

/** Reads an "X-Fields" header. Commas or blanks separate the fields, and extra commas are ignored. */
export function parseFieldMask(header: string): FieldMask {
  const tokens = header.match(/[{}]|[^{},\s]+/g) ?? []
  let position = tokens[0] === '{' ? 1 : 0

  const readFields = () => {
    const fields: FieldMask = new Map()
    let field = ''
    while (position < tokens.length) {
      const token = tokens[position++]
      if (token === '}') break
      if (token === '{') fields.set(field, readFields())
      else fields.set((field = token), undefined)
    }
    return fields
  }
  return readFields()
}

/** Returns a copy of a record, or of a list of records, with only the requested fields. */
export function applyFieldMask(value: unknown, mask: FieldMask): unknown {
  if (Array.isArray(value)) return value.map(item => applyFieldMask(item, mask))
  if (value === null || typeof value !== 'object') return value

  const record = value as Record<string, unknown>
  const {limited_visibility} = record // always included, although no mask names it
  const masked: Record<string, unknown> = limited_visibility ? {limited_visibility} : {}
  for (const [field, fieldMask] of mask) {
    if (!(field in record)) continue
    masked[field] = fieldMask ? applyFieldMask(record[field], fieldMask) : record[field]
  }
  return masked
}

/** Returns a copy of an answer with only the requested fields. If it is a page of a list, its metadata stays. */
export function maskAnswer(answer: unknown, mask: FieldMask): unknown {
  const page = answer as {data?: unknown; metadata?: unknown} | null
  return Array.isArray(page?.data) && page.metadata
    ? {...page, data: applyFieldMask(page.data, mask)}
    : applyFieldMask(answer, mask)
}

/** Returns a copy of a record with all its simple fields, but only those nested records that the mask names. */
export function applyInclude(value: unknown, mask: FieldMask): unknown {
  if (Array.isArray(value)) return value.map(item => applyInclude(item, mask))
  if (value === null || typeof value !== 'object') return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([field, member]) => mask.has(field) || member === null || typeof member !== 'object')
      .map(([field, member]) => {
        const inner = mask.get(field)
        return [field, inner ? applyInclude(member, inner) : member]
      }),
  )
}
