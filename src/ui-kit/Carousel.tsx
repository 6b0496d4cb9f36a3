import {
  type ReactNode,
  type Ref,
  startTransition,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import {
  Animated,
  Platform,
  type ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'

import {scrollWhileTyping} from '@/platform/scrollWhileTyping'

import {COLUMN} from './column'

export type CarouselHandle = {
  toIndex: (index: number) => void
  /** The slide that fills most of the screen. */
  getIndex: () => number
}

type Props<Item> = {
  ref?: Ref<CarouselHandle>
  items: Item[]
  /** The slide on which it opens. */
  startIndex?: number
  keyExtractor: (item: Item) => string
  renderItem: (item: Item, index: number) => ReactNode
}

/** How far the slide beside the current one looks in. */
const INSET = 20
const SMALLER = 0.94

/** A slide that comes by itself takes no press at first: the second tap of two was meant for the one before. */
const RESTS_FOR_MS = 400

/** How many slides exist to either side of the current one: none has to be drawn while a finger moves. */
const NEARBY = 5

/** Slides as wide as a page, one at a time. */
export function Carousel<Item>({ref, items, startIndex = 0, keyExtractor, renderItem}: Props<Item>) {
  const width = Math.min(useWindowDimensions().width, COLUMN.maxWidth)
  const slideWidth = width - 2 * INSET
  const scrollView = useRef<ScrollView>(null)
  const index = useRef(startIndex)
  const [x] = useState(() => new Animated.Value(startIndex * slideWidth))
  const [onScroll] = useState(() =>
    Animated.event([{nativeEvent: {contentOffset: {x}}}], {useNativeDriver: Platform.OS !== 'web'}),
  )

  // The first to be seen comes first: the others take longer than its opening.
  const [reach, setReach] = useState(1)
  useEffect(() => startTransition(() => setReach(NEARBY)), [])
  const [centre, setCentre] = useState(startIndex)
  const first = Math.max(0, centre - reach)
  const shown = items.slice(first, centre + reach + 1)

  const [isResting, setIsResting] = useState(true)
  useEffect(() => {
    if (!isResting) return
    const timer = setTimeout(() => setIsResting(false), RESTS_FOR_MS)
    return () => clearTimeout(timer)
  }, [isResting])

  // At the beginning, and whenever the window changes its width.
  useLayoutEffect(() => {
    scrollView.current?.scrollTo({x: index.current * slideWidth, animated: false})
    const listener = x.addListener(({value}) => {
      index.current = Math.round(value / slideWidth)
      startTransition(() => setCentre(index.current))
    })
    return () => x.removeListener(listener)
  }, [x, slideWidth])

  useImperativeHandle(
    ref,
    () => ({
      toIndex(next) {
        setIsResting(true)
        scrollView.current?.scrollTo({x: next * slideWidth, animated: true})
      },
      getIndex: () => index.current,
    }),
    [slideWidth],
  )

  return (
    <Animated.ScrollView
      ref={scrollView}
      horizontal
      snapToInterval={slideWidth}
      decelerationRate="fast"
      contentOffset={{x: startIndex * slideWidth, y: 0}}
      showsHorizontalScrollIndicator={false}
      {...scrollWhileTyping}
      scrollEventThrottle={16}
      onScroll={onScroll}
      style={styles.track}
      contentContainerStyle={isResting ? styles.comingSlides : styles.slides}
    >
      <View style={{width: first * slideWidth}} />
      {shown.map((item, offset) => {
        const place = first + offset
        const inputRange = [place - 1, place, place + 1].map(one => one * slideWidth)
        const scale = x.interpolate({inputRange, outputRange: [SMALLER, 1, SMALLER], extrapolate: 'clamp'})
        return (
          <Animated.View
            key={keyExtractor(item)}
            style={[styles.slide, {width: slideWidth, transform: [{scale}]}]}
          >
            {renderItem(item, place)}
          </Animated.View>
        )
      })}
      <View style={{width: (items.length - first - shown.length) * slideWidth}} />
    </Animated.ScrollView>
  )
}

const styles = StyleSheet.create({
  // Browsers snap by style; phones know nothing of it.
  track: {flex: 1, scrollSnapType: 'x mandatory'} as ViewStyle,
  slide: {scrollSnapAlign: 'center'} as ViewStyle,
  slides: {paddingHorizontal: INSET},
  comingSlides: {paddingHorizontal: INSET, pointerEvents: 'none'},
})
