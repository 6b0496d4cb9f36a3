import {use, useEffect, useState} from 'react'
import {
  ActivityIndicator,
  Animated,
  Easing,
  Platform,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native'

import {colors, hexToRgba} from '../colors'
import {Icon} from '../Icon'
import {normalizeText} from '../normalizeText'
import {Touchable} from '../Touchable'
import {useAnnouncement} from '../useAnnouncement'
import {TOAST_POSITION, type ToastRecord} from './toastOptions'
import {ToastContext} from './ToastProvider'

const FADES_IN_MS = 400
/** The smallest height of a toast: one line of text. */
const LINE_HEIGHT = normalizeText(17)

/** Shows the toast of the nearest `ToastProvider`, above the siblings of this component. */
export function Toast() {
  const {toast, hide} = use(ToastContext)
  const [opacity] = useState(() => new Animated.Value(0))
  // Until the user sees the toast, it lets presses through to what it covers.
  const [seen, setSeen] = useState<ToastRecord>()

  useEffect(() => {
    Animated.timing(opacity, {
      toValue: toast.visible ? 1 : 0,
      duration: FADES_IN_MS,
      easing: Easing.out(Easing.ease),
      useNativeDriver: Platform.OS !== 'web',
    }).start(({finished}) => finished && setSeen(toast))
  }, [toast, opacity])

  useAnnouncement(toast.visible && toast.message)

  if (!toast.visible) return null
  return (
    <View style={[styles.layer, toast.containerStyle, placeAt(toast.position)]}>
      <Animated.View
        style={[styles.banner, toast.toastContainerStyle, {opacity}, seen !== toast && styles.unseen]}
      >
        <Touchable
          style={[styles.touchable, toast.toastStyle]}
          drawnHeight={LINE_HEIGHT}
          makesWay
          onPress={hide}
          accessibilityRole="alert"
          accessibilityLiveRegion="polite"
          accessibilityHint="Closes this message"
        >
          {toast.render ?? <ToastContent {...toast} />}
        </Touchable>
      </Animated.View>
    </View>
  )
}

function placeAt(position: number): ViewStyle {
  if (position > 0) return {top: position}
  return position < 0 ? {bottom: -position} : {top: 0, bottom: 0}
}

function ToastContent({
  position,
  iconName,
  iconSize,
  iconType,
  loadingIndicator,
  indicatorSize,
  message,
  toastMessageStyle,
}: ToastRecord) {
  return (
    <>
      {position === TOAST_POSITION.CENTER && iconName ? (
        <Icon name={iconName} size={iconSize} type={iconType} color={colors.white} />
      ) : null}
      {loadingIndicator && <ActivityIndicator color="#fff" size={indicatorSize} aria-hidden />}
      {message ? <Text style={[styles.message, toastMessageStyle]}>{message}</Text> : null}
    </>
  )
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 99,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    pointerEvents: 'box-none',
  },
  banner: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 15,
    paddingVertical: 10,
    borderRadius: 5,
    // The border makes the toast visible in the dark theme, where the screens are as dark as the toast.
    borderWidth: 1,
    borderColor: hexToRgba(colors.white, 0.3),
    backgroundColor: hexToRgba(colors.cvGray800, 0.9),
  },
  unseen: {pointerEvents: 'none'},
  touchable: {alignItems: 'center', justifyContent: 'center'},
  message: {
    color: colors.white,
    fontSize: normalizeText(14),
    fontWeight: '500',
    letterSpacing: 0.5,
    textAlign: 'center',
  },
})
