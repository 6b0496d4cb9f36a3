import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, type ViewStyle} from 'react-native'

import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'

import {ListRow, type ListRowProps, type RowIcon} from './ListRow'

type Props = Omit<ListRowProps, 'title' | 'rightTitle' | 'subtitle' | 'rightIcon'> & {
  label?: ReactNode
  value?: string | number | null
  /** Draws the line even without a value or badge. */
  forceShow?: boolean
  /** For the right end of a line that can't be pressed: the mark of the current choice in a list. */
  rightIcon?: RowIcon | object
  /** The line under the label. */
  children?: ReactNode
  labelStyle?: StyleProp<TextStyle>
  valueStyle?: StyleProp<TextStyle>
  chevronStyle?: StyleProp<ViewStyle>
  labelNumberOfLines?: number
  valueTitleNumberOfLines?: number
}

/** The app's label-and-value row. */
export function DetailLineItem({
  label = '',
  value = '',
  forceShow = false,
  badge,
  leftIcon,
  rightIcon = {},
  onPress,
  children,
  containerStyle,
  labelStyle,
  valueStyle,
  chevronStyle,
  labelNumberOfLines = 10,
  valueTitleNumberOfLines = 10,
  ...rowProps
}: Props) {
  const {subtitle} = useSurface()
  if (!forceShow && !value && !badge) return null

  const hasRightIcon = Object.keys(rightIcon).length > 0
  const end =
    onPress && !hasRightIcon
      ? {
          onPress,
          rightIcon: (
            <Icon name="chevron-right" type="light" containerStyle={[styles.chevron, chevronStyle]} />
          ),
        }
      : !onPress && hasRightIcon
        ? {rightIcon: rightIcon as RowIcon}
        : {chevron: false}

  return (
    <ListRow
      {...end}
      rightTitle={value ? String(value) : undefined}
      badge={badge}
      leftIcon={leftIcon}
      {...rowProps}
      containerStyle={containerStyle}
      rightTitleNumberOfLines={valueTitleNumberOfLines}
      rightTitleStyle={[styles.text, {color: subtitle}, valueStyle]}
      subtitle={children}
      title={label}
      titleNumberOfLines={labelNumberOfLines}
      titleStyle={[styles.text, labelStyle]}
    />
  )
}

export default DetailLineItem

const styles = StyleSheet.create({
  text: {fontSize: normalizeText(13)},
  chevron: {alignSelf: 'center'},
})
