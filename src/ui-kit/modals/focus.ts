import {AccessibilityInfo, type GestureResponderEvent, TextInput, type View} from 'react-native'

/** How long to wait until a closing modal has gone. Before that, screen readers can't reach what is behind it. */
const IS_GONE_AFTER_MS = 350

/** The element that was pressed last. Screen readers don't tell where they are, but then they were at this element. */
let pressed: View | undefined
let wayBack: ReturnType<typeof setTimeout> | undefined

export const notePress = (event?: GestureResponderEvent) => {
  pressed = event?.currentTarget as unknown as View | undefined
}

/** Takes the focus from the current element. Returns a function that gives the focus back. */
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

/** Moves the screen reader to this view, unless the user is typing in a text field. */
export function moveFocusTo(view: View) {
  clearTimeout(wayBack)
  if (!TextInput.State.currentlyFocusedInput()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
}

/** Does nothing, because phones find a new place for the focus themselves when the focused element disappears. */
export const handFocusOn = () => () => {}
/** Does nothing, because phones move the focus themselves when the screen changes. */
export const enterScreen = (_goOn?: () => void) => (): (() => void) | undefined => undefined
