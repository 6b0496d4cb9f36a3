const listeners: (() => void)[] = []

function pressBack(event: KeyboardEvent) {
  // One of the browser's own dialogs lies above all that the app draws, and closes itself.
  if (event.key !== 'Escape' || event.isComposing || document.querySelector('dialog:modal')) return
  event.preventDefault()
  listeners.at(-1)?.()
}

/** Escape is the browser's back button. The latest listener takes the press for itself. */
export function onBackPress(listener: () => void) {
  // On the way down to the focused element: a text field lets no key come back up.
  if (listeners.length === 0) document.addEventListener('keydown', pressBack, true)
  listeners.push(listener)
  return () => {
    listeners.splice(listeners.lastIndexOf(listener), 1)
    if (listeners.length === 0) document.removeEventListener('keydown', pressBack, true)
  }
}
