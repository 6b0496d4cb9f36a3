/** Which modals are open, from the lowest to the topmost. */
export function createModalStack() {
  let open: object[] = []
  let aside: object[] = []
  const listeners = new Set<() => void>()
  const notify = () => listeners.forEach(listener => listener())
  const without = (modals: object[], modal: object) => modals.filter(other => other !== modal)

  return {
    /** Puts a modal on top. The answer takes it away again, wherever it then lies. */
    enter(modal: object) {
      open = [...open, modal]
      notify()
      return () => {
        open = without(open, modal)
        notify()
      }
    },
    /** Lets a modal cover nothing for a while. The answer brings it back to its place. */
    putAside(modal: object) {
      aside = [...aside, modal]
      notify()
      return () => {
        aside = without(aside, modal)
        notify()
      }
    },
    has: (modal: object) => open.includes(modal),
    /** Whether anything lies above this modal; without one, above the screens. */
    isCovered: (modal?: object) => open.findLast(other => !aside.includes(other)) !== modal,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type ModalStack = ReturnType<typeof createModalStack>
