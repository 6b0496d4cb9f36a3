export const DEFAULT_ERROR = 'An unknown error occurred'

/** Returns the text to show for a failure. It accepts everything that code may throw or a server may answer. */
export function getErrorText(failure: unknown = DEFAULT_ERROR): string {
  if (typeof failure === 'string') return failure || DEFAULT_ERROR
  const {error, message} = (failure ?? {}) as {error?: unknown; message?: unknown}
  return ([error, message].find(text => typeof text === 'string' && text !== '') as string) ?? DEFAULT_ERROR
}

/** "workOrderType" becomes "Work Order Type". */
export function capitalizeFirstLetter(text?: string | null) {
  const words = (text ?? '').replace(/([a-z\d])([A-Z])/g, '$1 $2')
  return words.charAt(0).toUpperCase() + words.slice(1)
}

type Nothing = null | undefined | false | 0 | ''

/** Whether there is a value. Zero, an empty text and false count as no value, too. */
export const notNull = <Value>(value: Value): value is Exclude<Value, Nothing> => Boolean(value)

export const isNull = (value: unknown) => !notNull(value)

let collator: Intl.Collator | undefined

/** Compares texts for sorting. On phones, `localeCompare` takes seconds for a long list: it makes a collator each time. */
export const compareTexts = (a?: string | null, b?: string | null) =>
  (collator ??= new Intl.Collator()).compare(a ?? '', b ?? '')
