import type {ScrollWhileTyping} from './scrollWhileTyping.types'

/** A press counts while the keyboard is open, and a drag puts the keyboard away. */
export const scrollWhileTyping: ScrollWhileTyping = {
  keyboardDismissMode: 'on-drag',
  keyboardShouldPersistTaps: 'handled',
}
