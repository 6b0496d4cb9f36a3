import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'

type Props = {
  value?: string | number
  color?: {backgroundColor?: string}
  containerStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  wrapperStyle?: StyleProp<ViewStyle>
}

/** Shows a tag. Three tags fill a line. */
export function Tag({value, color = {}, containerStyle, textStyle, wrapperStyle}: Props) {
  if (!value) return null
  const border = {borderWidth: 1, borderColor: color.backgroundColor ?? colors.cvGray600}
  return (
    <View style={[styles.wrapper, wrapperStyle]}>
      <View style={[styles.container, border, containerStyle, color]}>
        <Text numberOfLines={1} style={[styles.text, textStyle]}>
          {String(value).toUpperCase()}
        </Text>
      </View>
    </View>
  )
}

export default Tag

const styles = StyleSheet.create({
  wrapper: {width: '33.33%', maxWidth: '100%', paddingHorizontal: 6, paddingVertical: 3},
  container: {
    maxWidth: 220, // inside a text, phones don't limit the width
    justifyContent: 'center',
    minHeight: 30,
    paddingHorizontal: 8,
    borderRadius: 6,
    backgroundColor: colors.cvGray600,
  },
  text: {
    color: colors.white,
    fontSize: normalizeText(11),
    fontWeight: '500',
    letterSpacing: 0.1,
    textAlign: 'center',
  },
})
