import type {ScrollWhileTyping} from './scrollWhileTyping.types'

/**
 * "on-drag" takes the focus at every scroll here, also at the browser's own when a phone's keyboard opens: what is
 * typed next would be lost.
 */
export const scrollWhileTyping: ScrollWhileTyping = {
  keyboardDismissMode: 'none',
  keyboardShouldPersistTaps: 'handled',
}
