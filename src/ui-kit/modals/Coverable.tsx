import {useSyncExternalStore} from 'react'
import {View} from 'react-native'

import type {CoverableProps} from './Coverable.types'

/** A view that screen readers ignore while a modal is above it. */
export function Coverable({stack, modal, ...props}: CoverableProps) {
  const isCovered = useSyncExternalStore(stack.subscribe, () => stack.isCovered(modal))
  // Otherwise, phones would have a native view here only while a modal is open. Each modal that opens or closes would
  // take all screens off the window and put them back, and Android's maps would start anew.
  return <View collapsable={false} aria-hidden={isCovered} {...props} />
}
