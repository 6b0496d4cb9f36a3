/**
 * Tells which answers about a record still count. They may overtake each other, and an older one would take back what
 * has changed since.
 */
export function loadOrder() {
  let lastLoad = 0
  const firstValidLoads: Record<number, number> = {}
  return {
    /** Call it as a request goes out: it yields the number of that load. */
    begin: () => ++lastLoad,
    /** Whether the answer to this load is the newest so far. Then no earlier one counts any more. */
    isNewest(id: number, load: number) {
      if (load < firstValidLoads[id]) return false
      firstValidLoads[id] = load
      return true
    },
    /** What the server was asked before it confirmed a change may know nothing of it. */
    voidRunning(id: number) {
      firstValidLoads[id] = lastLoad + 1
    },
  }
}
