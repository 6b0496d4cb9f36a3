import type {ScrollWhileTyping} from './scrollWhileTyping.types'

/** While the keyboard is open, buttons react to the first press, and scrolling closes the keyboard. */
export const scrollWhileTyping: ScrollWhileTyping = {
  keyboardDismissMode: 'on-drag',
  keyboardShouldPersistTaps: 'handled',
}
