import type {KeyboardBarProps} from './keyboardBar.types'

/** Shows nothing. Only iPhones need a bar above the keyboard, because their number pad has no return key. */
export const KeyboardBar = (_: KeyboardBarProps) => null
