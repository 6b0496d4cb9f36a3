import {type ReactNode, useEffect, useEffectEvent, useRef, useState} from 'react'
import {Image, type LayoutRectangle, Platform, StyleSheet, Text, View} from 'react-native'
import {ReducedMotionConfig, ReduceMotion} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {fitContainer, Gallery, type GalleryRefType} from 'react-native-zoom-toolkit'

import {Button} from '@/ui-kit/Button'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {colors, hexToRgba} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {useInsets} from '@/ui-kit/insets'
import {onArrowKey} from '@/ui-kit/modals/arrowKeys'
import {LayeredModal} from '@/ui-kit/modals/LayeredModal'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {
  /** The addresses of the pictures, on a server or on this device. */
  uris: string[]
  /** The index of the picture that is shown first. The viewer is closed while this is undefined. */
  openIndex?: number
  onClose: () => void
  /** Shows which picture this is, as "2 / 3" or "2 of 3". */
  counter?: '/' | 'of'
  /** Draws a caption, or buttons for the picture. */
  renderFooter?: (index: number) => ReactNode
  testID?: string
}

const MAX_ZOOM = 4
/** How far the user must pull a picture down to close the viewer, as a part of the screen's height. */
const FAR_ENOUGH = 1 / 6

/** Shows pictures on the whole screen: swipe from one to the next, pinch or tap twice to zoom, pull down to close. */
export const ImageViewer = ({openIndex, testID, ...props}: Props) => (
  <LayeredModal
    isVisible={openIndex !== undefined && props.uris.length > 0}
    onBack={props.onClose}
    animationIn="fadeIn"
    animationOut="fadeOut"
    backdropOpacity={1}
    accessibilityLabel="Photos"
    testID={testID}
  >
    <Pictures {...props} openIndex={openIndex} />
  </LayeredModal>
)

type Outcome = 'shown' | 'failed'
type Point = {clientX: number; clientY: number}

function Pictures({uris, openIndex = 0, onClose, counter, renderFooter}: Omit<Props, 'testID'>) {
  const {top, bottom, left, right} = useInsets()
  const view = useRef<View>(null)
  const gallery = useRef<GalleryRefType>(null)
  const [area, setArea] = useState<LayoutRectangle>()
  const [current, setCurrent] = useState(openIndex)
  const [outcomes, setOutcomes] = useState<Record<string, Outcome | undefined>>({})

  // The last picture may have been removed while the viewer is open.
  const index = Math.min(current, uris.length - 1)
  const outcome = outcomes[uris[index]]
  const settle = (uri: string, next?: Outcome) => setOutcomes(all => ({...all, [uri]: next}))

  // In browsers, the gallery misses a pull that begins fast. So the viewer measures pulls itself, too.
  const touched = useRef<Point>(undefined)
  function endPull(point: Point) {
    const start = touched.current ?? point
    const down = point.clientY - start.clientY
    const isZoomed = gallery.current?.getState().scale !== 1
    if (
      area &&
      !isZoomed &&
      down > area.height * FAR_ENOUGH &&
      down > Math.abs(point.clientX - start.clientX)
    )
      onClose()
  }

  const step = useEffectEvent((by: -1 | 1) => {
    if (uris[index + by] !== undefined) gallery.current?.setIndex(index + by)
  })
  useEffect(() => onArrowKey(view.current!, by => step(by)), [])

  const arrow = (by: -1 | 1) =>
    uris[index + by] !== undefined && (
      <Icon
        name={by < 0 ? 'chevron-left' : 'chevron-right'}
        size={MIN_TOUCH_SIZE - 10}
        color={colors.white}
        containerStyle={[styles.arrow, by < 0 ? {left} : {right}]}
        onPress={() => gallery.current?.setIndex(index + by)}
        accessibilityLabel={by < 0 ? 'Previous photo' : 'Next photo'}
      />
    )

  return (
    <View ref={view} style={styles.screen} onLayout={({nativeEvent}) => setArea(nativeEvent.layout)}>
      {/* On phones, the gallery tells of the end of a pull only while the picture moves back to its place. */}
      {Platform.OS !== 'web' && <ReducedMotionConfig mode={ReduceMotion.Never} />}
      {/* A single element for screen readers: otherwise they would also read the pictures beside this one. */}
      <View
        style={StyleSheet.absoluteFill}
        accessible
        tabIndex={-1}
        accessibilityRole="image"
        accessibilityLabel={`Photo ${index + 1} of ${uris.length}`}
        onPointerDown={({nativeEvent}) => (touched.current = nativeEvent)}
        onPointerUp={({nativeEvent}) => endPull(nativeEvent)}
      >
        {area && (
          <Gallery
            key={uris.length}
            ref={gallery}
            data={uris}
            keyExtractor={(uri, position) => `${position} ${uri}`}
            initialIndex={index}
            windowSize={3} // Don't load more at once, because each photo needs 50 MB of memory.
            onIndexChange={setCurrent}
            maxScale={MAX_ZOOM}
            tapOnEdgeToItem={false}
            onVerticalPull={({translateY, released}) => {
              'worklet'
              if (released && translateY > area.height * FAR_ENOUGH) scheduleOnRN(onClose)
            }}
            renderItem={uri =>
              outcomes[uri] === 'failed' ? (
                <View />
              ) : (
                <Picture uri={uri} area={area} onSettle={next => settle(uri, next)} />
              )
            }
          />
        )}
      </View>
      {!outcome && <CentredSpinner size="large" color={colors.white} accessibilityLabel="Loading photo" />}
      {outcome === 'failed' && (
        <View style={styles.failure}>
          <Text style={styles.text}>The photo could not be loaded.</Text>
          <Button title="Try again" onPress={() => settle(uris[index])} />
        </View>
      )}
      {arrow(-1)}
      {arrow(1)}
      <View style={[styles.band, styles.header, {paddingTop: top, paddingLeft: left, paddingRight: right}]}>
        <View style={styles.side} />
        <Text style={styles.text} accessibilityLiveRegion="polite">
          {counter && `${index + 1} ${counter} ${uris.length}`}
        </Text>
        <Icon
          name="times"
          size={40}
          color={colors.white}
          containerStyle={styles.side}
          onPress={onClose}
          accessibilityLabel="Close photo"
        />
      </View>
      {renderFooter && (
        <View style={[styles.band, styles.footer, {paddingBottom: bottom}]}>{renderFooter(index)}</View>
      )}
    </View>
  )
}

type PictureProps = {uri: string; area: LayoutRectangle; onSettle: (outcome: Outcome) => void}

/** Android can't draw a picture with more pixels than this. */
const MOST_PIXELS = 25_000_000

/** The picture without empty borders: the size of its element limits how far it can be moved when zoomed. */
function Picture({uri, area, onSettle}: PictureProps) {
  const [pixels, setPixels] = useState<{width: number; height: number}>()
  const settle = useEffectEvent(onSettle)

  useEffect(() => {
    const show = (width: number, height: number) => {
      setPixels({width, height})
      settle('shown')
    }
    Image.getSize(uri, show, () => settle('failed'))
  }, [uri])

  if (!pixels) return <View />
  const {width, height} = fitContainer(pixels.width / pixels.height, area)
  return (
    <View style={[styles.picture, {width, height}]}>
      <Image
        source={{uri}}
        // An iPhone loads only the details that fit the size of this element. So make it as large as it is when zoomed.
        style={{width: width * MAX_ZOOM, height: height * MAX_ZOOM, transform: [{scale: 1 / MAX_ZOOM}]}}
        // Android loads all details only with "none".
        resizeMethod={pixels.width * pixels.height > MOST_PIXELS ? 'auto' : 'none'}
        onError={() => onSettle('failed')}
      />
    </View>
  )
}

const OVER_THE_PHOTO = hexToRgba(colors.black, 0.7)

const styles = StyleSheet.create({
  screen: {flex: 1},
  band: {position: 'absolute', left: 0, right: 0, backgroundColor: OVER_THE_PHOTO},
  header: {top: 0, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  footer: {bottom: 0},
  side: {width: 50},
  picture: {alignItems: 'center', justifyContent: 'center'},
  arrow: {position: 'absolute', top: '45%', borderRadius: 4, backgroundColor: OVER_THE_PHOTO},
  text: {color: colors.white, fontSize: 16, textAlign: 'center'},
  failure: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    pointerEvents: 'box-none',
  },
})
