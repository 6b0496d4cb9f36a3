/** Makes a random generator. Equal seeds give equal numbers, so the made-up data is the same at every start. */
export function createRandom(seed: number) {
  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  const between = (low: number, high: number) => low + Math.floor(next() * (high - low + 1))
  return {
    next,
    /** Returns a whole number from `low` to `high`, including both. */
    between,
    chance: (probability: number) => next() < probability,
    pick: <Item>(items: readonly Item[]) => items[between(0, items.length - 1)],
  }
}

export type Random = ReturnType<typeof createRandom>

export const DAY_MS = 86_400_000

/**
 * Returns the time this many days ago. A negative number gives a time in the future. The API writes some times with six
 * decimals and an offset, and others like JavaScript. The app must read both.
 */
export const daysAgo = (days: number) =>
  new Date(Date.now() - days * DAY_MS).toISOString().replace('Z', '000+00:00')

export const hoursAgo = (hours: number) => daysAgo(hours / 24)
