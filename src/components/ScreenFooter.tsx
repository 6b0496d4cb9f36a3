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

/** Of the screens that are shown: for a moment, one that goes and one that comes. */
const heights = new Map<string, number>()
const listeners = new Set<() => void>()
const tell = () => listeners.forEach(listener => listener())

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** How high the footer of the current screen is; 0 without one. Whatever floats over the screens stands above it. */
export const useFooterHeight = () => useSyncExternalStore(subscribe, () => [...heights.values()].at(-1) ?? 0)

/** The lower end of a screen, which doesn't scroll away: the place of the main button. */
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
