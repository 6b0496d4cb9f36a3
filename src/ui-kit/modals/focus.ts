import {AccessibilityInfo, type GestureResponderEvent, TextInput, type View} from 'react-native'

/** How long to wait until a closing modal has gone. Before that, screen readers can't reach what is behind it. */
const IS_GONE_AFTER_MS = 350

const MENU_OPENS_WITHIN_MS = 500

/**
 * The longest time from a press to the modal that it opens. Some buttons react only after half a second. An earlier press
 * has not opened the modal: then something else did that doesn't call `notePress`.
 */
const OPENS_WITHIN_MS = 1000

/** The element that was pressed last. Screen readers don't tell where they are, but then they were at this element. */
let pressed: (View & {isConnected: boolean}) | undefined
let pressedAt = 0
let wayBack: ReturnType<typeof setTimeout> | undefined

export const notePress = (event?: GestureResponderEvent) => {
  pressed = event?.currentTarget as unknown as typeof pressed
  pressedAt = Date.now()
}

/** Takes the focus from the current element. Returns a function that gives the focus back. */
export function holdFocus() {
  const input = TextInput.State.currentlyFocusedInput()
  const opener = Date.now() - pressedAt < OPENS_WITHIN_MS ? pressed : undefined
  input?.blur()
  return () => {
    if (input) return input.focus()
    clearTimeout(wayBack)
    wayBack = setTimeout(() => {
      if (opener?.isConnected) moveFocusTo(opener)
    }, IS_GONE_AFTER_MS)
  }
}

/** Moves the screen reader to this view, unless the user is typing in a text field. */
export function moveFocusTo(view: View) {
  clearTimeout(wayBack)
  if (!TextInput.State.currentlyFocusedInput()) AccessibilityInfo.sendAccessibilityEvent(view, 'focus')
}

/** Moves the screen reader to the side menu. Phones hide the menu from it until the menu is open. */
export function moveFocusToMenu(view: View & {isConnected?: boolean}) {
  clearTimeout(wayBack)
  wayBack = setTimeout(() => {
    if (view.isConnected) moveFocusTo(view)
  }, MENU_OPENS_WITHIN_MS)
}

/** Does nothing, because phones find a new place for the focus themselves when the focused element disappears. */
export const handFocusOn = () => () => {}

/**
 * Leaves the focus to the phone, which moves it to a new screen itself. A modal that has closed just before must not take
 * it back to the screen behind. Call the returned function when another screen covers this one, and pass its result when
 * this screen is shown again.
 */
export function enterScreen(goOn?: () => void) {
  if (!goOn) clearTimeout(wayBack)
  return () => () => {}
}
