/** Makes the list of the open modals, from the lowest to the topmost. */
export function createModalStack() {
  let open: object[] = []
  let aside: object[] = []
  const listeners = new Set<() => void>()
  const notify = () => listeners.forEach(listener => listener())
  const without = (modals: object[], modal: object) => modals.filter(other => other !== modal)

  return {
    /** Puts a modal on top. Returns a function that removes the modal, wherever it is in the list by then. */
    enter(modal: object) {
      open = [...open, modal]
      notify()
      return () => {
        open = without(open, modal)
        notify()
      }
    },
    /** Marks a modal as hidden, so that it covers nothing. Returns a function that brings it back to its place. */
    putAside(modal: object) {
      aside = [...aside, modal]
      notify()
      return () => {
        aside = without(aside, modal)
        notify()
      }
    },
    has: (modal: object) => open.includes(modal),
    /** Whether another modal is above this one. Without an argument: whether a modal is above the screens. */
    isCovered: (modal?: object) => open.findLast(other => !aside.includes(other)) !== modal,
    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

export type ModalStack = ReturnType<typeof createModalStack>
