import type {ReactElement, ReactNode} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import {Text} from 'react-native-paper'

import {Icon, type IconProps} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

/** An element, or the props of an icon of `@/ui-kit`. */
export type RowIcon = ReactElement | IconProps
export type RowBadge = {
  value?: string | number
  textStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
}

export type ListRowProps = {
  title?: ReactNode
  subtitle?: ReactNode
  rightTitle?: string
  leftIcon?: RowIcon
  rightIcon?: RowIcon
  /** Whether the row shows a chevron if `rightIcon` is missing. It does by default. */
  chevron?: boolean
  badge?: RowBadge
  hideBottomBorder?: boolean
  onPress?: () => void
  onLongPress?: () => void
  titleNumberOfLines?: number
  rightTitleNumberOfLines?: number
  titleStyle?: StyleProp<TextStyle>
  rightTitleStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
  wrapperStyle?: StyleProp<ViewStyle>
  testID?: string
}

const drawIcon = (icon?: RowIcon) => icon && ('props' in icon ? icon : <Icon {...icon} />)

/** One row of a list: icon, title over subtitle, and at the right end a value, a badge and an icon. */
export function ListRow(props: ListRowProps) {
  const {title, subtitle, rightTitle, badge, onPress, onLongPress} = props
  const {chevron = true, rightIcon = chevron ? {name: 'chevron-right', type: 'light'} : undefined} = props
  const theme = useAppTheme()
  const {border} = useSurface()
  const Container = onPress || onLongPress ? Touchable : View
  const isFact = Container === View && Boolean(rightTitle) && !subtitle && !rightIcon

  return (
    <Container
      style={[
        styles.container,
        {borderBottomColor: border},
        props.hideBottomBorder && {borderBottomWidth: 0},
        props.containerStyle,
      ]}
      testID={props.testID}
      accessible={isFact || undefined}
      {...(Container === Touchable && {onPress, onLongPress})}
    >
      <View style={[styles.wrapper, props.wrapperStyle]}>
        {drawIcon(props.leftIcon)}
        <View style={[styles.titles, Boolean(rightTitle) && styles.titlesBesideValue]}>
          {typeof title === 'object' ? (
            title
          ) : (
            <Text numberOfLines={props.titleNumberOfLines} style={props.titleStyle}>
              {title}
            </Text>
          )}
          {subtitle}
        </View>
        {rightTitle ? (
          <Text
            numberOfLines={props.rightTitleNumberOfLines}
            style={[styles.rightTitle, props.rightTitleStyle]}
          >
            {rightTitle}
          </Text>
        ) : null}
        {badge && (
          <View style={[styles.badge, {backgroundColor: theme.colors.primary}, badge.containerStyle]}>
            <Text variant="labelMedium" style={[{color: theme.colors.onPrimary}, badge.textStyle]}>
              {badge.value}
            </Text>
          </View>
        )}
        {drawIcon(rightIcon)}
      </View>
    </Container>
  )
}

const styles = StyleSheet.create({
  container: {
    minHeight: MIN_TOUCH_SIZE,
    justifyContent: 'center',
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  wrapper: {flexDirection: 'row', alignItems: 'center', gap: 8},
  titles: {flexGrow: 1, flexShrink: 1, gap: 2},
  // A long value must not squeeze a short label.
  titlesBesideValue: {flexShrink: 0, maxWidth: '60%'},
  rightTitle: {flexGrow: 1, flexShrink: 1, textAlign: 'right'},
  badge: {minWidth: 24, alignItems: 'center', paddingHorizontal: 8, paddingVertical: 2, borderRadius: 12},
})
