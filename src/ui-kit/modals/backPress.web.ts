const listeners: (() => void)[] = []

function pressBack(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.isComposing) return
  event.preventDefault()
  listeners.at(-1)?.()
}

/** Escape is the browser's back button. The latest listener takes the press for itself. */
export function onBackPress(listener: () => void) {
  if (listeners.length === 0) document.addEventListener('keydown', pressBack)
  listeners.push(listener)
  return () => {
    listeners.splice(listeners.lastIndexOf(listener), 1)
    if (listeners.length === 0) document.removeEventListener('keydown', pressBack)
  }
}
