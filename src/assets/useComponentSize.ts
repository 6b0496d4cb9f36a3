import {useCallback, useState} from 'react'
import type {LayoutChangeEvent} from 'react-native'

/** Returns the size of a view. It is 0 by 0 until the view has its layout. */
export function useComponentSize() {
  const [size, setSize] = useState({width: 0, height: 0})
  const onLayout = useCallback(({nativeEvent}: LayoutChangeEvent) => {
    const {width, height} = nativeEvent.layout
    setSize({width, height})
  }, [])
  return {size, onLayout}
}
