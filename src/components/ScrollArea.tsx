import {createContext, type Ref, use, useEffect, useEffectEvent, useState} from 'react'
import {ScrollView, type ScrollViewProps} from 'react-native'

type Listeners = Set<() => void>

const ScrollContext = createContext<Listeners | undefined>(undefined)

const TELLS_EVERY_MS = 100

/** A scroll view that tells its children when it has moved, so that a `VirtualizedColumn` draws only the visible part. */
export function ScrollArea({ref, onContentSizeChange, ...props}: ScrollViewProps & {ref?: Ref<ScrollView>}) {
  const [listeners] = useState<Listeners>(() => new Set())
  const tell = () => listeners.forEach(listener => listener())
  return (
    <ScrollContext value={listeners}>
      <ScrollView
        ref={ref}
        scrollEventThrottle={TELLS_EVERY_MS}
        onScroll={tell}
        onContentSizeChange={(width, height) => {
          tell()
          onContentSizeChange?.(width, height)
        }}
        onLayout={tell}
        contentContainerStyle={{paddingBottom: 100}} // keeps the last card clear of the home button
        {...props}
      />
    </ScrollContext>
  )
}

/** Calls back once at first, and whenever the `ScrollArea` around it has moved. Returns whether there is one. */
export function useScrolling(onScroll: () => void) {
  const listeners = use(ScrollContext)
  const tell = useEffectEvent(onScroll)
  useEffect(() => {
    if (!listeners) return
    const listener = () => tell()
    listener()
    listeners.add(listener)
    return () => void listeners.delete(listener)
  }, [listeners])
  return listeners !== undefined
}
