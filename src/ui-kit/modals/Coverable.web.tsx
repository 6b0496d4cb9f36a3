import {useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'

import type {CoverableProps} from './Coverable.types'

/** A view that screen readers and the Tab key ignore while a modal is above it. */
export function Coverable({stack, modal, ...props}: CoverableProps) {
  const ref = useRef<View>(null)

  // Change the element at once, not through React's state: the focus can't return to an element that is still inert.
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
