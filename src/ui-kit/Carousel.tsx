import {
  Activity,
  memo,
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
  type ViewStyle,
} from 'react-native'

import {scrollWhileTyping} from '@/platform/scrollWhileTyping'

import {COLUMN} from './column'

export type CarouselHandle = {
  toIndex: (index: number) => void
  /** Returns the index of the slide that fills most of the screen. */
  getIndex: () => number
}

type Props<Item> = {
  ref?: Ref<CarouselHandle>
  items: Item[]
  /** The index of the slide that is shown first. */
  startIndex?: number
  keyExtractor: (item: Item) => string
  renderItem: (item: Item, index: number) => ReactNode
}

/** How much of the slides beside the current one is visible. */
const INSET = 20
const SMALLER = 0.94

/** How many slides are ready on each side of the current one, so that none has to be rendered during a swipe. */
const NEARBY = 5

/**
 * Shows one slide at a time, as wide as a page. All slides exist and keep their state, but those far away are rendered
 * only when there is nothing else to do.
 */
export function Carousel<Item>({ref, items, startIndex = 0, keyExtractor, renderItem}: Props<Item>) {
  const width = Math.min(useWindowDimensions().width, COLUMN.maxWidth)
  const slideWidth = width - 2 * INSET
  const scrollView = useRef<ScrollView>(null)
  const index = useRef(startIndex)
  const [x] = useState(() => new Animated.Value(startIndex * slideWidth))
  const [onScroll] = useState(() =>
    Animated.event([{nativeEvent: {contentOffset: {x}}}], {useNativeDriver: Platform.OS !== 'web'}),
  )

  // Render the visible slide and its neighbours first, because the others would delay the opening of the carousel.
  const [reach, setReach] = useState(1)
  useEffect(() => startTransition(() => setReach(NEARBY)), [])
  const [centre, setCentre] = useState(startIndex)

  // Scroll to the current slide at the start, and whenever the width of the window changes.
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
      toIndex: next => scrollView.current?.scrollTo({x: next * slideWidth, animated: true}),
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
      contentContainerStyle={styles.slides}
    >
      {items.map((item, place) => (
        <Slide
          key={keyExtractor(item)}
          x={x}
          width={slideWidth}
          isNearby={Math.abs(place - centre) <= reach}
          item={item}
          place={place}
          renderItem={renderItem}
        />
      ))}
    </Animated.ScrollView>
  )
}

type SlideProps<Item> = Pick<Props<Item>, 'renderItem'> & {
  x: Animated.Value
  width: number
  isNearby: boolean
  item: Item
  place: number
}

const Slide = memo(function Slide<Item>({x, width, isNearby, item, place, renderItem}: SlideProps<Item>) {
  const inputRange = [place - 1, place, place + 1].map(one => one * width)
  const scale = x.interpolate({inputRange, outputRange: [SMALLER, 1, SMALLER], extrapolate: 'clamp'})
  return (
    <Animated.View style={[styles.slide, {width, transform: [{scale}]}]}>
      <Activity mode={isNearby ? 'visible' : 'hidden'}>{renderItem(item, place)}</Activity>
    </Animated.View>
  )
}) as <Item>(props: SlideProps<Item>) => ReactNode

const styles = StyleSheet.create({
  // Browsers need these styles to stop at a slide. Phones ignore them.
  track: {flex: 1, scrollSnapType: 'x mandatory'} as ViewStyle,
  slide: {scrollSnapAlign: 'center'} as ViewStyle,
  slides: {paddingHorizontal: INSET},
})
