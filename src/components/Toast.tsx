import {useEffect, useState} from 'react'
import {Animated, type LayoutChangeEvent, StyleSheet, TouchableOpacity} from 'react-native'
import {SafeAreaView} from 'react-native-safe-area-context'
import {connect} from 'react-redux'

import type {StoreState} from '@/store/hooks'
import {dismissToast, type ToastType} from '@/store/toast'
import {colors} from '@/ui-kit/colors'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {ThemedText} from '@/ui-kit/ThemedText'
import {useAnnouncement} from '@/ui-kit/useAnnouncement'

import {whenIdle} from './whenIdle'

const OPENS_IN_MS = 300
/** Until then, the second tap of a double tap still hits the button whose press has brought the message. */
const WAITS_MS = 300

export const bgColors: Record<ToastType, string> = {
  error: colors.negative,
  success: colors.positive,
  info: colors.primary,
  warning: colors.warning,
}

type OwnProps = {text?: string; type?: ToastType; isVisible?: boolean}
type Props = {text: string; type: ToastType; isVisible: boolean; dismissToast: () => void}

/** Shows a message at the top. The screens move down to make room. It stays until the user taps it. */
export function Toast({text, type, isVisible, dismissToast}: Props) {
  const [height] = useState(() => new Animated.Value(0))

  // An empty text is not drawn, so the store must not count it as a shown message.
  const isEmpty = isVisible && !text
  useEffect(() => {
    if (isEmpty) whenIdle(dismissToast)
  }, [isEmpty, dismissToast])

  useAnnouncement(isVisible && text)
  useEffect(() => (isVisible ? guardLastPress : undefined), [isVisible]) // when it goes, the screens jump up

  const growAround = ({nativeEvent}: LayoutChangeEvent) => {
    const toValue = nativeEvent.layout.height + 20
    if (toValue > 20) {
      whenIdle(() =>
        Animated.timing(height, {
          toValue,
          duration: OPENS_IN_MS,
          delay: WAITS_MS,
          useNativeDriver: false,
        }).start(),
      )
    }
  }

  if (!isVisible || !text) return null
  return (
    <SafeAreaView edges={['top', 'left', 'right']} style={[styles.bar, {backgroundColor: bgColors[type]}]}>
      <TouchableOpacity
        style={styles.pressable}
        onPress={() => whenIdle(dismissToast)}
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        accessibilityHint="Closes this message"
        testID="toast"
      >
        <Animated.View style={[styles.box, {height}]}>
          <ThemedText variant="bodyLarge" style={styles.text} onLayout={growAround}>
            {text}
          </ThemedText>
        </Animated.View>
      </TouchableOpacity>
    </SafeAreaView>
  )
}

export const mapStateToProps = ({toast}: StoreState, {text, type, isVisible}: OwnProps) => ({
  text: text || toast.message.text,
  type: type ?? toast.message.type,
  isVisible: toast.isVisible || isVisible === true,
})
export const mapDispatchToProps = {dismissToast}

export default connect(mapStateToProps, mapDispatchToProps)(Toast)

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', flexShrink: 1},
  pressable: {flex: 1},
  box: {overflow: 'hidden'},
  // The box is higher than the text. This centres the text in it.
  text: {top: 5, color: colors.white, marginRight: 15, padding: 10, paddingBottom: 0},
})
