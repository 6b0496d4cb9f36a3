import {AccessibilityInfo, type GestureResponderEvent, TextInput, type View} from 'react-native'

/** A layer that is still moving out keeps screen readers from what lies behind it. */
const IS_GONE_AFTER_MS = 350

/** What was pressed last. A screen reader doesn't tell where it is, but there it was. */
let pressed: View | undefined
let wayBack: ReturnType<typeof setTimeout> | undefined

export const notePress = (event?: GestureResponderEvent) => {
  pressed = event?.currentTarget as unknown as View | undefined
}

/** Takes the focus from where it is. The answer gives it back. */
export function holdFocus() {
  const input = TextInput.State.currentlyFocusedInput()
  const opener = pressed
  input?.blur()
  return () => {
    if (input) return input.focus()
    clearTimeout(wayBack)
    if (opener) wayBack = setTimeout(() => moveFocusTo(opener), IS_GONE_AFTER_MS)
  }
}

/** Lets a screen reader go on from this view, unless the user is already typing in a field near it. */
export function moveFocusTo(view: View) {
  clearTimeout(wayBack)
  if (!TextInput.State.currentlyFocusedInput()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
}

/** Phones find another place for the focus by themselves, also when screens change. */
export const handFocusOn = () => () => {}
export const enterScreen = (_goOn?: () => void) => (): (() => void) | undefined => undefined
