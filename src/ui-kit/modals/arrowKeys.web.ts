import type {View} from 'react-native'

const STEPS: Record<string, -1 | 1 | undefined> = {ArrowLeft: -1, ArrowRight: 1}

/** Tells of the left and right arrow keys, unless a modal lies above this view. */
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
