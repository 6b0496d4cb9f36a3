import {
  type PropsWithChildren,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useState,
} from 'react'
import {Animated, PanResponder, Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'

import {useInsets} from './insets'
import {LayeredModal} from './modals/LayeredModal'
import {surfaceStyles} from './surface'
import {Touchable} from './Touchable'

export type SheetHandle = {
  /** Shows or hides the sheet. Without an argument, it shows a hidden sheet and hides a visible one. */
  setModalVisible: (isVisible?: boolean) => void
}

export type SheetProps = PropsWithChildren<{
  title: string
  /** Opens and closes the sheet. State that the caller keeps outside the sheet is still there after it has closed. */
  setRef: Ref<SheetHandle>
  /** Blocks the content of the sheet, which can still be closed. The caller must show that something is in progress. */
  isBusy?: boolean
  /** Called before the user closes the sheet. Resolve with false to keep it open, for example for unsaved text. */
  mayClose?: () => Promise<boolean>
  /** Called after the sheet has closed, for whatever reason. */
  onClose?: () => void
  testID?: string
}>

type FrameProps = SheetProps & {
  /** Renders the part below the handle. The user can drag the sheet by this part, too. */
  renderHeader?: (close: () => void) => ReactNode
  /** The height as a fraction of the window's height. Without it, the sheet is as high as its content. */
  height?: number
  /** Whether the content has its own close button. Screen readers then ignore the handle. */
  hasCloseButton?: boolean
}

const HIGHEST = 0.85
const FAR_ENOUGH = 80
const WIDEST = 640
const HANDLE_HEIGHT = 20

/** Moves the sheet down with the finger that drags it. After that, the sheet closes or moves back to its place. */
function useDrag(close: () => Promise<boolean>) {
  const [y] = useState(() => new Animated.Value(0))
  const settle = () => void Animated.spring(y, {toValue: 0, bounciness: 4, useNativeDriver: false}).start()
  const [pulledDown, setPulledDown] = useState<object>()
  const closeOrSettle = useEffectEvent(async () => {
    if (!(await close())) settle()
  })
  useEffect(() => {
    if (pulledDown) void closeOrSettle()
  }, [pulledDown])
  const [responder] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => true, // beside the handle, where nothing else takes the touch
      onMoveShouldSetPanResponder: (_, {dx, dy}) => dy > 8 && dy > Math.abs(dx),
      onPanResponderMove: (_, {dy}) => y.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, {dy, vy}) => (dy > FAR_ENOUGH || vy > 1 ? setPulledDown({}) : settle()),
      onPanResponderTerminate: settle,
    }),
  )
  return {y, handlers: responder.panHandlers, reset: () => y.setValue(0)}
}

/** A panel that opens from the lower edge of the screen. The user can drag it down to close it. */
export function Sheet({
  title,
  setRef,
  renderHeader,
  height,
  isBusy = false,
  hasCloseButton = false,
  mayClose,
  onClose,
  testID,
  children,
}: FrameProps) {
  const styles = useStyles()
  const {bottom} = useInsets()
  const window = useWindowDimensions()
  const [isVisible, setIsVisible] = useState(false)
  const close = async () => {
    if (mayClose && !(await mayClose())) return false
    setIsVisible(false)
    return true
  }
  const drag = useDrag(close)

  useImperativeHandle(
    setRef,
    () => ({setModalVisible: next => setIsVisible(isShown => next ?? !isShown)}),
    [],
  )

  return (
    <LayeredModal
      isVisible={isVisible}
      onBack={() => void close()}
      onHide={() => {
        drag.reset()
        onClose?.()
      }}
      backdropOpacity={0.5}
      accessibilityLabel={title}
      style={styles.frame}
      testID={testID}
    >
      <Pressable style={StyleSheet.absoluteFill} onPress={() => void close()} aria-hidden tabIndex={-1} />
      <Animated.View
        style={[
          styles.sheet,
          {
            height: height && window.height * height,
            maxHeight: window.height * (height ?? HIGHEST),
            paddingBottom: Math.max(16, bottom),
            transform: [{translateY: drag.y}],
          },
        ]}
      >
        <View {...drag.handlers} style={styles.exit}>
          <Touchable
            style={styles.handleTarget}
            onPress={() => void close()}
            drawnHeight={HANDLE_HEIGHT}
            accessibilityLabel="Close"
            {...(hasCloseButton && {'aria-hidden': true, tabIndex: -1})}
          >
            <View style={styles.handle} />
          </Touchable>
          {renderHeader?.(() => void close())}
        </View>
        {children}
        {isBusy && <View style={StyleSheet.absoluteFill} onStartShouldSetResponder={() => true} />}
      </Animated.View>
    </LayeredModal>
  )
}

const useStyles = surfaceStyles(colors => ({
  frame: {justifyContent: 'flex-end', alignItems: 'center'},
  sheet: {
    width: '100%',
    maxWidth: WIDEST,
    flexShrink: 1, // the keyboard takes much of the height
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.primaryBackground,
  },
  exit: {zIndex: 1}, // above the layer that blocks the content
  handleTarget: {alignSelf: 'center', justifyContent: 'center', height: HANDLE_HEIGHT},
  handle: {
    width: 44,
    height: 4,
    borderRadius: 2,
    backgroundColor: colors.border,
  },
}))
