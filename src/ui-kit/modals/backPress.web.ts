const listeners: (() => boolean)[] = []

function pressBack(event: KeyboardEvent) {
  // One of the browser's own dialogs lies above all that the app draws, and closes itself.
  if (event.key !== 'Escape' || event.isComposing || document.querySelector('dialog:modal')) return
  if (listeners.findLast(listener => listener())) event.preventDefault()
}

/** Escape is the browser's back button. The latest listener that says yes keeps the press for itself. */
export function onBackPress(listener: () => boolean) {
  // On the way down to the focused element: a text field lets no key come back up.
  if (listeners.length === 0) document.addEventListener('keydown', pressBack, true)
  listeners.push(listener)
  return () => {
    listeners.splice(listeners.lastIndexOf(listener), 1)
    if (listeners.length === 0) document.removeEventListener('keydown', pressBack, true)
  }
}
