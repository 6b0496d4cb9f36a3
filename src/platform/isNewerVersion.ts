/** Compares versions number by number: "1.10" is newer than "1.9", and as new as "1.10.0". */
export function isNewerVersion(version: string, than: string) {
  const [numbers, others] = [version, than].map(text => text.split('.').map(Number))
  const first = numbers.findIndex((number, index) => number !== (others[index] ?? 0))
  return first >= 0 && numbers[first] > (others[first] ?? 0)
}
