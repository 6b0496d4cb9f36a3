import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  label: string
  labelStyle?: StyleProp<TextStyle>
  /** A second line, in smaller letters. */
  subtitle?: string | null
  leftIcon?: ReactNode
  isChecked: boolean
  /** The row is one of several options, of which only one can be chosen. */
  isRadio?: boolean
  onPress: () => void
  boxSize?: number
  emptyBoxColor?: string
  /** A word for what a press does. It replaces the box. */
  action?: string
  /** Replaces the box. */
  mark?: ReactNode
  hideDivider?: boolean
  /** Shows the row for information only, without a box. */
  disabled?: boolean
  testID?: string
}

/** A row with a check box. A press anywhere on the row ticks or unticks it. */
export function CheckRow({
  label,
  labelStyle,
  subtitle,
  leftIcon,
  isChecked,
  isRadio = false,
  onPress,
  boxSize = 24,
  emptyBoxColor = colors.primary,
  action,
  mark,
  hideDivider = false,
  disabled = false,
  testID,
}: Props) {
  const styles = useStyles()
  const drawEnd = () => {
    if (disabled) return null
    if (action) return <Text style={styles.action}>{action}</Text>
    if (mark !== undefined) return mark
    return isChecked ? (
      <Icon name="check-square" type="solid" color={colors.primary} size={boxSize} />
    ) : (
      <Icon name="square" type="light" color={emptyBoxColor} size={boxSize} />
    )
  }
  return (
    <Touchable
      style={[styles.row, hideDivider && styles.last, disabled && styles.disabled]}
      onPress={onPress}
      disabled={disabled}
      {...(!action && {accessibilityRole: isRadio ? 'radio' : 'checkbox', 'aria-checked': isChecked})}
      testID={testID}
    >
      {leftIcon}
      <View style={styles.texts}>
        <Text style={[styles.label, labelStyle]}>{label}</Text>
        {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
      </View>
      {drawEnd()}
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  last: {borderBottomWidth: 0},
  disabled: {opacity: 0.5},
  texts: {flex: 1},
  label: {color: colors.text, fontSize: normalizeText(13)},
  subtitle: {color: colors.cvGray700, fontSize: normalizeText(11)},
  action: {color: colors.primaryBlue, fontSize: normalizeText(13)},
}))
