import type {View} from 'react-native'

const STEPS: Record<string, -1 | 1 | undefined> = {ArrowLeft: -1, ArrowRight: 1}

/** Tells of the left and right arrow keys, while the focus is in the same modal as this view. */
export function onArrowKey(view: View, listener: (step: -1 | 1) => void) {
  const modal = (view as unknown as HTMLElement).closest<HTMLElement>('[role="dialog"]')
  const press = (event: KeyboardEvent) => {
    const step = STEPS[event.key]
    if (!step) return
    event.preventDefault()
    listener(step)
  }
  modal?.addEventListener('keydown', press)
  return () => modal?.removeEventListener('keydown', press)
}
