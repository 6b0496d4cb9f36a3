import {Children, cloneElement, useEffect, useEffectEvent, useRef, useState, type ReactElement} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View, type ViewStyle} from 'react-native'

import type {RefreshControlComponent} from './RefreshControl.types'
import {watchPull} from './watchPull'

/** The spinner stays this far down while it turns. The user must pull it at least this far to start a refresh. */
const REST_AT = 64
const SIGN_SIZE = 40

/** The style keys that place a scroll view on the screen. All other keys of its style are for its content. */
const PLACE_KEY =
  /^(margin.*|flex|flexGrow|flexShrink|flexBasis|alignSelf|position|top|right|bottom|left|transform|zIndex|width|height|(min|max)(Width|Height))$/

function splitStyle(style: ViewStyle) {
  const isPlace = ([key]: [string, unknown]) => PLACE_KEY.test(key)
  const entries = Object.entries(style)
  return {
    place: Object.fromEntries(entries.filter(isPlace)) as ViewStyle,
    content: Object.fromEntries(entries.filter(entry => !isPlace(entry))) as ViewStyle,
  }
}

/** In a browser, the scroll view is the child of its refresh control. */
export const RefreshControl: RefreshControlComponent = ({refreshing, onRefresh, color, style, children}) => {
  const container = useRef<View>(null)
  const sign = useRef<View>(null)
  const [isButtonFocused, setIsButtonFocused] = useState(false)
  const refresh = () => {
    if (!refreshing) onRefresh()
  }

  const showSignAt = useEffectEvent((distance: number) => {
    const node = sign.current as unknown as HTMLElement | null
    if (!node) return
    const shown = refreshing ? REST_AT : Math.min(distance / 2, REST_AT * 1.5)
    node.style.transition = distance > 0 ? '' : 'transform 200ms'
    node.style.transform = `translateY(${shown}px) rotate(${distance}deg)`
  })
  useEffect(() => showSignAt(0), [refreshing])

  const finishPull = useEffectEvent((distance: number) => {
    showSignAt(0)
    if (distance / 2 >= REST_AT) refresh()
  })
  useEffect(
    () =>
      watchPull(container.current as unknown as HTMLElement, {
        onPull: distance => showSignAt(distance),
        onRelease: distance => finishPull(distance),
      }),
    [],
  )

  const {place, content} = splitStyle(StyleSheet.flatten(style) ?? {})
  const scrollView = Children.only(children) as ReactElement<{style: ViewStyle}>
  return (
    <View ref={container} style={[place, styles.container]}>
      {/* For users who can't pull: they reach this button with the keyboard or a screen reader. */}
      <Pressable
        accessibilityRole="button"
        onPress={refresh}
        onFocus={() => setIsButtonFocused(true)}
        onBlur={() => setIsButtonFocused(false)}
        style={[styles.button, !isButtonFocused && styles.buttonHidden]}
      >
        <Text style={styles.buttonText}>Refresh</Text>
      </Pressable>
      {cloneElement(scrollView, {style: {...content, ...styles.scrollView}})}
      <View ref={sign} style={styles.sign} aria-hidden={!refreshing}>
        <ActivityIndicator
          accessibilityLabel="Refreshing"
          animating={refreshing}
          color={color}
          hidesWhenStopped={false}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  container: {overflow: 'hidden'},
  scrollView: {flexGrow: 1, flexShrink: 1},
  sign: {
    position: 'absolute',
    top: -SIGN_SIZE - 8,
    alignSelf: 'center',
    width: SIGN_SIZE,
    height: SIGN_SIZE,
    borderRadius: SIGN_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fafafa',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.4)',
    pointerEvents: 'none',
  },
  button: {
    position: 'absolute',
    zIndex: 1,
    top: 8,
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 24,
    borderRadius: 22,
    backgroundColor: '#fafafa',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.4)',
  },
  buttonHidden: {opacity: 0, pointerEvents: 'none'},
  buttonText: {color: '#1c1b1f'},
})
