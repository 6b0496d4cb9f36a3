import {useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'

import type {CoverableProps} from './Coverable.types'

/** A view that screen readers and the Tab key pass over while a modal lies above it. */
export function Coverable({stack, modal, ...props}: CoverableProps) {
  const ref = useRef<View>(null)

  // Not through React's state: the focus can only go back to an element that is no longer inert.
  useLayoutEffect(() => {
    const update = () => {
      const element = ref.current as unknown as HTMLElement | null
      if (element) element.inert = stack.isCovered(modal)
    }
    update()
    return stack.subscribe(update)
  }, [stack, modal])

  return <View ref={ref} {...props} />
}
