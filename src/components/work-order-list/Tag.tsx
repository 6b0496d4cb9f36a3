import type {PropsWithChildren} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {Touchable} from '@/ui-kit/Touchable'

type Props = PropsWithChildren<{
  value?: string | number | null
  /** A style with the background colour. */
  color?: StyleProp<ViewStyle>
  containerStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  wrapperStyle?: StyleProp<ViewStyle>
  onPress?: () => void
}>

/** A short text on a coloured background. */
export function Tag({value, color, containerStyle, textStyle, wrapperStyle, onPress, children}: Props) {
  const chip = (
    <View style={[styles.chip, containerStyle, color]}>
      {value !== undefined && value !== null && (
        <Text numberOfLines={2} style={[styles.text, textStyle]}>
          {String(value).toUpperCase()}
        </Text>
      )}
      {children}
    </View>
  )
  if (!onPress) return <View style={[styles.wrapper, wrapperStyle]}>{chip}</View>
  return (
    <Touchable style={[styles.wrapper, wrapperStyle]} onPress={onPress} drawnHeight={20}>
      {chip}
    </Touchable>
  )
}

export default Tag

const styles = StyleSheet.create({
  wrapper: {justifyContent: 'center'},
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 6,
    backgroundColor: '#909194',
  },
  text: {flexShrink: 1, fontSize: normalizeText(10), fontWeight: '700', textAlign: 'center'},
})
