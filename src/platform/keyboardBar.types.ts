import type {PropsWithChildren} from 'react'

export type KeyboardBarProps = PropsWithChildren<{
  /** That of the text fields whose keyboard it stands on, as their `inputAccessoryViewID`. */
  id: string
}>
