import type {PropsWithChildren} from 'react'

export type KeyboardBarProps = PropsWithChildren<{
  /** The bar stands on the keyboard of every text field that has this id as its `inputAccessoryViewID`. */
  id: string
}>
