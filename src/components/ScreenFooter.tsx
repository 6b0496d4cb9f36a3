import {type PropsWithChildren, useEffect, useId, useState, useSyncExternalStore} from 'react'
import {styled} from 'styled-components/native'

import {useInsets} from '@/ui-kit/insets'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

const StyledViewFooter = styled.View`
  padding: ${({theme}) => theme.spacing.md}px;
  border-top-width: 1px;
  border-top-color: ${({theme}) => theme.colors.outlineVariant};
  background-color: ${({theme}) => theme.colors.surface};
`

/** The footer heights of the shown screens. While one screen replaces another, both are here for a moment. */
const heights = new Map<string, number>()
const listeners = new Set<() => void>()
const tell = () => listeners.forEach(listener => listener())

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** The height of the current screen's footer, or 0 without one. Elements that float over screens stay above it. */
export const useFooterHeight = () => useSyncExternalStore(subscribe, () => [...heights.values()].at(-1) ?? 0)

/** The bottom of a screen, which doesn't scroll away. Place the main button here. */
export function ScreenFooter({children}: PropsWithChildren) {
  const id = useId()
  const {bottom} = useInsets()
  const isShown = useIsScreenShown()
  const [height, setHeight] = useState(0)

  useEffect(() => {
    if (!isShown) return
    heights.set(id, height)
    tell()
    return () => {
      heights.delete(id)
      tell()
    }
  }, [id, isShown, height])

  return (
    <StyledViewFooter
      style={{paddingBottom: Math.max(16, bottom)}}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}
    >
      {children}
    </StyledViewFooter>
  )
}
