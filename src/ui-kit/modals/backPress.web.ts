const listeners: (() => boolean)[] = []

function pressBack(event: KeyboardEvent) {
  // If one of the browser's own dialogs is open, it is above everything else and closes itself.
  if (event.key !== 'Escape' || event.isComposing || document.querySelector('dialog:modal')) return
  if (listeners.findLast(listener => listener())) event.preventDefault()
}

/**
 * Calls the listener when Escape is pressed, the back button of a browser. The latest listener is called first. If a
 * listener returns true, the earlier ones are not called. Returns a function that removes the listener.
 */
export function onBackPress(listener: () => boolean) {
  // Listen in the capture phase, because a text field stops key events before they bubble up.
  if (listeners.length === 0) document.addEventListener('keydown', pressBack, true)
  listeners.push(listener)
  return () => {
    listeners.splice(listeners.lastIndexOf(listener), 1)
    if (listeners.length === 0) document.removeEventListener('keydown', pressBack, true)
  }
}
