/** Compares texts as the platform's other products sort names: "Z" before "a". Missing texts come last. */
export function compareCharacterCodes(a?: string | null, b?: string | null) {
  if (a == null || b == null) return Number(a == null) - Number(b == null)
  return a < b ? -1 : a > b ? 1 : 0
}

/** Sorts the entries, with the selected ones before all others. */
export function selectedFirst<Entry>(
  entries: Entry[],
  isSelected: (entry: Entry) => boolean,
  compare: (a: Entry, b: Entry) => number,
) {
  const sorted = [...entries].sort(compare)
  return [...sorted.filter(isSelected), ...sorted.filter(entry => !isSelected(entry))]
}
