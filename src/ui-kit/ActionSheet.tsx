import {
  type PropsWithChildren,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useState,
} from 'react'
import {
  Animated,
  PanResponder,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'

import {useInsets} from './insets'
import {LayeredModal} from './modals/LayeredModal'
import {surfaceStyles} from './surface'
import {useAppTheme} from './theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

export type ActionSheetHandle = {
  /** Shows the sheet, or hides it. Without an argument: whichever it isn't now. */
  setModalVisible: (isVisible?: boolean) => void
}

type Props = PropsWithChildren<{
  title: string
  /** Opens and closes it. Whatever the caller keeps beside the sheet outlives its closing. */
  setRef: Ref<ActionSheetHandle>
  /** Stands below the content and doesn't scroll away: the place of the main button. */
  footer?: ReactNode
  /** Nobody leaves, or changes anything, before the outcome is known. Showing that it takes time is up to the caller. */
  isBusy?: boolean
  /** A screen of its own rather than a question: it fills most of the window, and says how to close it. */
  isTall?: boolean
  /** Asked before the user closes it: there may be something to lose. */
  mayClose?: () => Promise<boolean>
  /** It has gone, by whatever way. */
  onClose?: () => void
  testID?: string
}>

const FAR_ENOUGH = 80
const WIDEST = 640
const HANDLE_HEIGHT = 20

/** Follows a finger that drags the sheet down, and lets go of it: down it goes, or back to its place. */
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
      onMoveShouldSetPanResponder: (_, {dx, dy}) => dy > 8 && dy > Math.abs(dx),
      onPanResponderMove: (_, {dy}) => y.setValue(Math.max(0, dy)),
      onPanResponderRelease: (_, {dy, vy}) => (dy > FAR_ENOUGH || vy > 1 ? setPulledDown({}) : settle()),
      onPanResponderTerminate: settle,
    }),
  )
  return {y, handlers: responder.panHandlers, reset: () => y.setValue(0)}
}

/** A panel that rises from the lower edge to change one thing of what lies behind it. */
export function ActionSheet({
  title,
  setRef,
  footer,
  isBusy = false,
  isTall = false,
  mayClose,
  onClose,
  testID,
  children,
}: Props) {
  const styles = useStyles()
  const {colors: theme} = useAppTheme()
  const {bottom} = useInsets()
  const {height} = useWindowDimensions()
  const [isVisible, setIsVisible] = useState(false)
  const close = async () => {
    if (isBusy || (mayClose && !(await mayClose()))) return false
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
          isTall && {height: height * 0.8},
          {maxHeight: height * 0.85, paddingBottom: Math.max(16, bottom), transform: [{translateY: drag.y}]},
        ]}
      >
        <View {...drag.handlers}>
          <Touchable
            style={styles.handleTarget}
            onPress={() => void close()}
            drawnHeight={HANDLE_HEIGHT}
            accessibilityLabel="Close"
            {...(isTall && {'aria-hidden': true, tabIndex: -1})}
          >
            <View style={styles.handle} />
          </Touchable>
          <Text style={styles.title} accessibilityRole="header">
            {title}
          </Text>
          {isTall && (
            <Touchable style={styles.close} onPress={() => void close()}>
              <Text style={[styles.closeText, {color: theme.primary}]}>Close</Text>
            </Touchable>
          )}
        </View>
        <ScrollView style={styles.content} keyboardShouldPersistTaps="handled">
          {children}
        </ScrollView>
        {footer}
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
  handleTarget: {alignSelf: 'center', justifyContent: 'center', height: HANDLE_HEIGHT},
  handle: {
    width: 44,
    height: 4,
    borderRadius: 2,
    backgroundColor: colors.border,
  },
  title: {
    padding: 16,
    paddingTop: 8,
    color: colors.title,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  close: {position: 'absolute', right: 0, bottom: 4, minHeight: MIN_TOUCH_SIZE, justifyContent: 'center'},
  closeText: {paddingHorizontal: 16, fontSize: 16},
  content: {flexShrink: 1},
}))
