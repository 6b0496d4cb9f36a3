/**
 * Tells which answers about a record are still valid. Answers may arrive in the wrong order, and an older one would
 * undo newer changes.
 */
export function createStaleResponseGuard() {
  let lastLoad = 0
  const firstValidLoads: Record<number, number> = {}
  return {
    /** Call it when a request is sent. Returns the number of this load. */
    begin: () => ++lastLoad,
    /** Whether the answer to this load is the newest so far. Then answers to earlier loads are no longer valid. */
    isNewest(id: number, load: number) {
      if (load < firstValidLoads[id]) return false
      firstValidLoads[id] = load
      return true
    },
    /** Call it when the server has confirmed a change. Answers to earlier requests may lack it, and are not valid. */
    invalidateRunning(id: number) {
      firstValidLoads[id] = lastLoad + 1
    },
  }
}
