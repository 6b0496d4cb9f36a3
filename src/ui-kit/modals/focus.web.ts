import type {View} from 'react-native'

/** Remembers where the focus is. The answer gives it back. */
export function holdFocus() {
  const element = document.activeElement
  return () => {
    if (element instanceof HTMLElement) element.focus({preventScroll: true})
  }
}

/** Moves the focus to this view, unless it is already on something near it. */
export function moveFocusTo(view: View) {
  const element = view as unknown as HTMLElement
  if (!element.parentElement?.contains(document.activeElement)) element.focus({preventScroll: true})
}
