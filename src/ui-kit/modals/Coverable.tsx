import {useSyncExternalStore} from 'react'
import {View} from 'react-native'

import type {CoverableProps} from './Coverable.types'

/** A view that screen readers ignore while a modal is above it. */
export function Coverable({stack, modal, ...props}: CoverableProps) {
  const isCovered = useSyncExternalStore(stack.subscribe, () => stack.isCovered(modal))
  return <View aria-hidden={isCovered} {...props} />
}
