/**
 * Calls `read` again and again, with a pause before each call, and passes what it finds to `tell`. Returns a function
 * that stops this.
 */
export function poll(read: () => Promise<string[]>, tell: (found: string[]) => void, restMs: number) {
  let isOver = false
  const rest = () => setTimeout(readOnce, restMs)
  let timer = rest()

  async function readOnce() {
    // Ignore failures, because the camera may still be opening or may already be closing.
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
