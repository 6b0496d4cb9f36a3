export const JsonReader = {
  /** The parsed value; whatever is no JSON text comes back as it is. */
  parse(value: unknown): unknown {
    if (typeof value !== 'string' || value === '') return value
    try {
      return JSON.parse(value)
    } catch {
      return value
    }
  },
}
