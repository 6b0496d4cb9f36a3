import {AccessibilityInfo, TextInput, type View} from 'react-native'

/** Takes the focus from where it is. The answer gives it back. */
export function holdFocus() {
  const input = TextInput.State.currentlyFocusedInput()
  input?.blur()
  return () => input?.focus()
}

/** Lets a screen reader go on from this view, unless the user is already typing in a field near it. */
export function moveFocusTo(view: View) {
  if (!TextInput.State.currentlyFocusedInput()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
}

/** Phones find another place for the focus by themselves, also when screens change. */
export const handFocusOn = () => () => {}
export const enterScreen = (_goOn?: () => void) => (): (() => void) | undefined => undefined
