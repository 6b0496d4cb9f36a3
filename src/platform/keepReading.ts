/** Reads again and again, with a rest before each time, and tells what was found. The answer ends it. */
export function keepReading(read: () => Promise<string[]>, tell: (found: string[]) => void, restMs: number) {
  let isOver = false
  const rest = () => setTimeout(readOnce, restMs)
  let timer = rest()

  async function readOnce() {
    // The camera may still be opening, or closing already: then there is nothing to read.
    const found = await read().catch(() => [])
    if (isOver) return
    if (found.length > 0) tell(found)
    timer = rest()
  }
  return () => {
    isOver = true
    clearTimeout(timer)
  }
}
