import type {ScrollWhileTyping} from './scrollWhileTyping.types'

/**
 * In a browser, "on-drag" would take the focus from the text field at every scroll. The browser itself scrolls when the
 * keyboard of a phone opens, so the user's typing would be lost.
 */
export const scrollWhileTyping: ScrollWhileTyping = {
  keyboardDismissMode: 'none',
  keyboardShouldPersistTaps: 'handled',
}
