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
  /** An icon at the right end, such as the check mark of a chosen option. Only for lines that can't be pressed. */
  rightIcon?: RowIcon | object
  /** Shown under the label. */
  children?: ReactNode
  labelStyle?: StyleProp<TextStyle>
  valueStyle?: StyleProp<TextStyle>
  chevronStyle?: StyleProp<ViewStyle>
  labelNumberOfLines?: number
  valueTitleNumberOfLines?: number
}

/** A row with a label and a value. Without a value or a badge it draws nothing, unless `forceShow` is set. */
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
