import {
  createContext,
  type PropsWithChildren,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import {
  Animated,
  Easing,
  KeyboardAvoidingView,
  Platform,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'

import {motion} from '@/platform/motion'

import {Button} from '../Button'
import {Failure} from '../Failure'
import {FailureBoundary} from '../FailureBoundary'
import {useSurface} from '../surface'
import {onBackPress} from './backPress'
import {Coverable} from './Coverable'
import {holdFocus, moveFocusTo} from './focus'
import {FocusStart} from './FocusStart'
import {OnModalLayer, useModalStack, useTopOfModals} from './ModalLayer'
import {useCloseBeforeLeaving} from './useCloseBeforeLeaving'
import {useIsScreenShown} from './useIsScreenShown'

const MOVES_IN_MS = 250

// Where a modal comes from or goes to: the distance to the right and down, measured in window sizes.
const DIRECTIONS = {
  fadeIn: [0, 0],
  fadeOut: [0, 0],
  slideInDown: [0, -1],
  slideInLeft: [-1, 0],
  slideInRight: [1, 0],
  slideInUp: [0, 1],
  slideOutDown: [0, 1],
  slideOutLeft: [-1, 0],
  slideOutRight: [1, 0],
  slideOutUp: [0, -1],
} as const
export type ModalAnimation = keyof typeof DIRECTIONS

export type LayeredModalProps = PropsWithChildren<{
  isVisible: boolean
  /** Called when the back button or Escape is pressed while nothing is above this modal. */
  onBack?: () => void
  /** Called when the modal has finished opening. */
  onShow?: () => void
  /** Called when the modal has finished closing. */
  onHide?: () => void
  animationIn?: ModalAnimation
  animationOut?: ModalAnimation
  useNativeDriver?: boolean
  backdropColor?: string
  backdropOpacity?: number
  /** The name of this modal for screen readers. */
  accessibilityLabel?: string
  style?: StyleProp<ViewStyle>
  testID?: string
}>

const ProgressContext = createContext(new Animated.Value(1))
const IsInModalContext = createContext(false)

/** Hides the content of a modal's panel while the panel moves. Must be the last child of the panel. */
export function MovingCover() {
  const {primaryBackground} = useSurface()
  const opacity = use(ProgressContext).interpolate({inputRange: [0, 0.8, 1], outputRange: [1, 1, 0]})
  return <Animated.View style={[styles.fill, styles.cover, {backgroundColor: primaryBackground, opacity}]} />
}

/**
 * A modal in the app's own view tree, above the screens and above all modals that were opened earlier. Its content
 * exists until the modal has finished closing. If the app shows another screen meanwhile, for example after a press on
 * a notification, the modal is hidden and keeps everything that the user has typed.
 */
export function LayeredModal({isVisible, onBack, onHide, ...props}: LayeredModalProps) {
  const stack = useModalStack()
  const isScreenShown = useIsScreenShown()
  const [modal] = useState(() => ({}))
  const isOpen = useSyncExternalStore(stack.subscribe, () => stack.has(modal))
  const [isPresent, setIsPresent] = useState(false)
  if (isOpen && !isPresent) setIsPresent(true)
  const goBack = useEffectEvent(() => {
    if (isScreenShown) onBack?.()
    return isScreenShown
  })

  // A modal opens only while its own screen is shown.
  const shallBeOpen = isVisible && (isScreenShown || isOpen)

  // A modal inside another modal closes together with the outer one.
  useCloseBeforeLeaving(isOpen && !isScreenShown && !use(IsInModalContext), onBack)

  // The content is rendered only after this effect. So the focus is remembered before a text field in the content takes
  // it. And a modal inside another modal opens above it, even if both open at the same time.
  useEffect(() => {
    if (!shallBeOpen) return
    const giveFocusBack = holdFocus()
    const leave = stack.enter(modal)
    const stopListening = onBackPress(() => goBack())
    return () => {
      stopListening()
      leave()
      giveFocusBack()
    }
  }, [shallBeOpen, stack, modal])

  if (!isPresent) return null
  const end = () => {
    setIsPresent(false)
    onHide?.()
  }
  return (
    <MovingModal
      {...props}
      isVisible={isOpen}
      isAside={!isScreenShown}
      modal={modal}
      onBack={onBack}
      onHide={end}
    />
  )
}

function MovingModal({
  modal,
  isVisible,
  isAside,
  onBack,
  onShow,
  onHide,
  animationIn = 'slideInUp',
  animationOut = 'slideOutDown',
  useNativeDriver = Platform.OS === 'android',
  backdropColor = 'black',
  backdropOpacity = 0.7,
  accessibilityLabel,
  style,
  testID,
  children,
}: LayeredModalProps & {modal: object; isAside: boolean}) {
  const stack = useModalStack()
  const window = useWindowDimensions()
  const [progress] = useState(() => new Animated.Value(0))
  const start = useRef<View>(null)
  const top = useTopOfModals()

  const arrive = useEffectEvent(() => {
    if (start.current) moveFocusTo(start.current)
    onShow?.()
  })
  const leave = useEffectEvent(() => onHide?.())

  useEffect(() => {
    const animation = Animated.timing(progress, {
      toValue: isVisible ? 1 : 0,
      duration: motion.isReduced() ? 0 : MOVES_IN_MS,
      easing: isVisible ? Easing.out(Easing.cubic) : Easing.in(Easing.cubic),
      useNativeDriver,
    })
    animation.start(({finished}) => {
      if (finished) (isVisible ? arrive : leave)()
    })
    return () => animation.stop()
  }, [isVisible, progress, useNativeDriver])

  // A browser takes the focus from an element that is hidden, so remember it and give it back later.
  const giveFocusBack = useRef<() => void>(undefined)
  useLayoutEffect(() => {
    if (!isAside || !isVisible) return
    giveFocusBack.current = holdFocus()
    return stack.putAside(modal)
  }, [isAside, isVisible, stack, modal])
  useEffect(() => {
    if (!isAside) giveFocusBack.current?.()
  }, [isAside])

  const [x, y] = DIRECTIONS[isVisible ? animationIn : animationOut]
  const isFading = x === 0 && y === 0
  const travel = (distance: number) => progress.interpolate({inputRange: [0, 1], outputRange: [distance, 0]})

  return (
    <OnModalLayer>
      <Coverable
        stack={stack}
        modal={modal}
        style={[styles.fill, !isVisible && styles.untouchable, isAside && styles.aside]}
        role="dialog"
        aria-modal
        accessibilityViewIsModal
        accessibilityLabel={accessibilityLabel}
        // A touch beside the content must not reach the component that contains this modal.
        onStartShouldSetResponder={() => true}
        // The touch must not reach a scroll view around that component either: on an iPhone, it would take the press as
        // soon as anything in the modal scrolls. In a browser, touches must go on to the code that follows drags.
        onTouchStart={Platform.OS === 'web' ? undefined : event => event.stopPropagation()}
        testID={testID}
      >
        <Animated.View
          style={[
            styles.fill,
            {
              backgroundColor: backdropColor,
              opacity: progress.interpolate({inputRange: [0, 1], outputRange: [0, backdropOpacity]}),
            },
          ]}
        />
        <FocusStart ref={start} label={accessibilityLabel} />
        <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={top} style={styles.fill}>
          <Animated.View
            style={[
              styles.moving,
              {transform: [{translateX: travel(x * window.width)}, {translateY: travel(y * window.height)}]},
              isFading && {opacity: progress},
              style,
            ]}
          >
            <FailureBoundary
              renderFailure={tryAgain => (
                <Failure>
                  <Button title="Try again" onPress={tryAgain} />
                  {onBack && <Button title="Close" outline onPress={onBack} />}
                </Failure>
              )}
            >
              <IsInModalContext value>
                <ProgressContext value={progress}>{children}</ProgressContext>
              </IsInModalContext>
            </FailureBoundary>
          </Animated.View>
        </KeyboardAvoidingView>
      </Coverable>
    </OnModalLayer>
  )
}

const styles = StyleSheet.create({
  fill: {...StyleSheet.absoluteFill},
  moving: {height: '100%'},
  cover: {zIndex: 1001, pointerEvents: 'none'}, // above the header, too
  untouchable: {pointerEvents: 'none'},
  // Don't use "display" to hide the modal, because lists would lose their scroll position.
  aside: {opacity: 0, pointerEvents: 'none'},
})
