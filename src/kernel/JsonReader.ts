export const JsonReader = {
  /** Returns the parsed value. A value that is not JSON text is returned unchanged. */
  parse(value: unknown): unknown {
    if (typeof value !== 'string' || value === '') return value
    try {
      return JSON.parse(value)
    } catch {
      return value
    }
  },
}
