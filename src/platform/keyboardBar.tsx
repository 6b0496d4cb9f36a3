import type {KeyboardBarProps} from './keyboardBar.types'

/** Only an iPhone's number pad lacks a key that leads on. */
export const KeyboardBar = (_: KeyboardBarProps) => null
