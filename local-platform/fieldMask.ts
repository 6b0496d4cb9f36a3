/** The fields asked for; a field without a mask of its own is wanted whole. */
export type FieldMask = Map<string, FieldMask | undefined>

/** Reads an "X-Fields" header. Fields are told apart by commas or blanks, and stray commas mean nothing. */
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

/** A copy of the record, or of each record of a list, with only the fields asked for. */
export function applyFieldMask(value: unknown, mask: FieldMask): unknown {
  if (Array.isArray(value)) return value.map(item => applyFieldMask(item, mask))
  if (value === null || typeof value !== 'object') return value

  const record = value as Record<string, unknown>
  const {limited_visibility} = record // no mask names it, and it comes all the same
  const masked: Record<string, unknown> = limited_visibility ? {limited_visibility} : {}
  for (const [field, fieldMask] of mask) {
    if (!(field in record)) continue
    masked[field] = fieldMask ? applyFieldMask(record[field], fieldMask) : record[field]
  }
  return masked
}

/** The same for an answer. Of a page, the mask is for its records, not for what tells how many there are. */
export function maskAnswer(answer: unknown, mask: FieldMask): unknown {
  const page = answer as {data?: unknown; metadata?: unknown} | null
  return Array.isArray(page?.data) && page.metadata
    ? {...page, data: applyFieldMask(page.data, mask)}
    : applyFieldMask(answer, mask)
}

/** A copy with the records that are asked for by name; the plain fields of each come unasked. */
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
