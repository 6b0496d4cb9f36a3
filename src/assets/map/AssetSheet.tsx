import {type PropsWithChildren, type ReactNode, useEffect, useState} from 'react'
import {type LayoutChangeEvent, Platform, StyleSheet, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {styled} from 'styled-components/native'

import {useInsets} from '@/ui-kit/insets'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {HIDDEN, LOWEST, SHARES, type useAssetBottomSheet} from './useAssetBottomSheet'

/** The greatest width of the sheet. On a tablet, the map stays visible on both sides. */
const WIDEST = 640
const MOVES_IN_MS = 250
/** After a drag, the sheet moves on as far as it would get at its last speed in this time. */
const FLIES_FOR_S = 0.15

const StyledViewIndicator = styled.View`
  align-self: center;
  width: 44px;
  height: 4px;
  margin: 10px;
  border-radius: 2px;
  background-color: ${({theme}) => theme.colors.outline};
`

/** Measures the height of a view. In browsers, a screen that another one covers has no height: that is ignored. */
function useHeight() {
  const [height, setHeight] = useState(0)
  const onLayout = ({nativeEvent}: LayoutChangeEvent) => setHeight(held => nativeEvent.layout.height || held)
  return [height, onLayout] as const
}

type Props = PropsWithChildren<{
  sheet: ReturnType<typeof useAssetBottomSheet>
  /** The part that is always visible. The user drags the sheet by it, because a bar alone is too small for gloves. */
  head: ReactNode
}>

/** A sheet that covers the lower part of its parent. The user can drag it to several heights. */
export function AssetSheet({sheet: {activeSnapPoint, setActiveSnapPoint}, head, children}: Props) {
  const {colors} = useAppTheme()
  const {bottom} = useInsets()
  const {width} = useWindowDimensions()
  const [space, measureSpace] = useHeight()
  const [headHeight, measureHead] = useHeight()
  const heights = [headHeight + bottom, ...SHARES.map(share => share * space)]
  const heightAt = (index: number) => (index === HIDDEN ? 0 : heights[index])

  // While the sheet moves, its content has the greater one of the old and the new height. So no gap appears below it.
  const [movesFrom, setMovesFrom] = useState(activeSnapPoint)
  const highest = Math.max(activeSnapPoint, movesFrom)

  const [drags, setDrags] = useState(0)
  const y = useSharedValue(0)
  const place = useAnimatedStyle(() => ({transform: [{translateY: -y.get()}]}))
  const height = heightAt(activeSnapPoint)
  useEffect(() => {
    const settle = (hasArrived?: boolean) => {
      'worklet'
      if (hasArrived) scheduleOnRN(setMovesFrom, activeSnapPoint)
    }
    y.set(withTiming(height, {duration: MOVES_IN_MS}, settle))
  }, [y, height, activeSnapPoint, drags])

  const letGo = (at: number) => {
    const distances = heights.map(one => Math.abs(one - at))
    setActiveSnapPoint(distances.indexOf(Math.min(...distances)))
    setDrags(drags + 1)
  }
  const drag = Gesture.Pan()
    .activeOffsetY([-8, 8])
    .onStart(() => scheduleOnRN(setMovesFrom, SHARES.length))
    .onChange(({changeY}) => y.set(Math.min(space, Math.max(0, y.get() - changeY))))
    .onEnd(({velocityY}) => scheduleOnRN(letGo, y.get() - velocityY * FLIES_FOR_S))

  return (
    <View style={styles.space} onLayout={measureSpace}>
      <Animated.View
        style={[
          styles.sheet,
          {top: space, height: space, backgroundColor: colors.surface},
          {marginHorizontal: Math.max(0, (width - WIDEST) / 2)},
          highest === HIDDEN && styles.gone,
          place,
        ]}
      >
        <GestureDetector gesture={drag}>
          <View onLayout={measureHead}>
            <StyledViewIndicator />
            {head}
          </View>
        </GestureDetector>
        <View style={highest > LOWEST ? {height: heightAt(highest) - headHeight} : styles.gone}>
          {children}
        </View>
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  space: {
    ...StyleSheet.absoluteFill,
    zIndex: 200,
    // 'clip', because browsers scroll what is only 'hidden': a row that gets the focus would lift the sheet.
    overflow: Platform.select({web: 'clip' as 'hidden', default: 'hidden'}),
    pointerEvents: 'box-none',
  },
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    boxShadow: '0 -1px 6px rgba(0, 0, 0, 0.25)',
  },
  gone: {display: 'none'},
})
