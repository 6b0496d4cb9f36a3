import type {View} from 'react-native'

const STEPS: Record<string, -1 | 1 | undefined> = {ArrowLeft: -1, ArrowRight: 1}

/**
 * Calls the listener when the left or right arrow key is pressed, unless a modal is above this view. Returns a function
 * that stops this.
 */
export function onArrowKey(view: View, listener: (step: -1 | 1) => void) {
  const element = view as unknown as HTMLElement
  const press = (event: KeyboardEvent) => {
    const step = STEPS[event.key]
    if (!step || element.closest('[inert]')) return
    event.preventDefault()
    listener(step)
  }
  document.addEventListener('keydown', press)
  return () => document.removeEventListener('keydown', press)
}
