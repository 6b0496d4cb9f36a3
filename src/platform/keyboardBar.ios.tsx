import {InputAccessoryView} from 'react-native'

import type {KeyboardBarProps} from './keyboardBar.types'

export const KeyboardBar = ({id, children}: KeyboardBarProps) => (
  <InputAccessoryView nativeID={id}>{children}</InputAccessoryView>
)
