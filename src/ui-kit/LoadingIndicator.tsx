import {ActivityIndicator, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'

import {colors, hexToRgba} from './colors'

type Props = {
  isVisible?: boolean
  spinnerColor?: string
  text?: string
  style?: StyleProp<ViewStyle>
  testID?: string
}

/** Covers its parent with a dimmed layer and a spinner. With a text, the layer is opaque. */
export function LoadingIndicator({
  isVisible = false,
  spinnerColor = colors.orange,
  text,
  style,
  testID,
}: Props) {
  if (!isVisible) return null
  return (
    <View
      style={[styles.layer, Boolean(text) && {backgroundColor: colors.black}, style]}
      testID={testID}
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={text || 'Loading'}
      accessibilityLiveRegion="polite"
    >
      <ActivityIndicator size="large" color={spinnerColor} aria-hidden />
      {text ? <Text style={styles.text}>{text}</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    zIndex: 999,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: hexToRgba(colors.black, 0.5),
  },
  text: {color: colors.white, margin: 10},
})
