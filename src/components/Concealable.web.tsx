import {useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'

import type {ConcealableProps} from './Concealable.types'

/** While `isConcealed`, screen readers, the Tab key and presses skip the children. */
export function Concealable({isConcealed, children}: ConcealableProps) {
  const ref = useRef<View>(null)
  useLayoutEffect(() => {
    const element = ref.current as unknown as HTMLElement
    element.inert = isConcealed
  }, [isConcealed])
  return (
    <View ref={ref} style={{flex: 1}}>
      {children}
    </View>
  )
}
