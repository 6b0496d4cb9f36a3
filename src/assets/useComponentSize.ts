import {useCallback, useState} from 'react'
import type {LayoutChangeEvent} from 'react-native'

/** How large a view is drawn: 0 by 0 until it has been. */
export function useComponentSize() {
  const [size, setSize] = useState({width: 0, height: 0})
  const onLayout = useCallback(({nativeEvent}: LayoutChangeEvent) => {
    const {width, height} = nativeEvent.layout
    setSize({width, height})
  }, [])
  return {size, onLayout}
}
