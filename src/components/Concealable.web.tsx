import {useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'

import type {ConcealableProps} from './Concealable.types'

/** Screen readers, the Tab key and presses pass over what it holds while that is out of sight, or only a picture. */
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
