/** Which modals are open, from the lowest to the topmost. */
export function createModalStack() {
  let open: object[] = []
  const listeners = new Set<() => void>()
  const change = (next: object[]) => {
    open = next
    listeners.forEach(listener => listener())
  }

  return {
    /** Puts a modal on top. The answer takes it away again, wherever it then lies. */
    enter(modal: object) {
      change([...open, modal])
      return () => change(open.filter(other => other !== modal))
    },
    has: (modal: object) => open.includes(modal),
    /** Whether anything lies above this modal; without one, above the screens. */
    isCovered: (modal?: object) => open.at(-1) !== modal,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type ModalStack = ReturnType<typeof createModalStack>
