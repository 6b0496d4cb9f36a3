import type {ReactNode} from 'react'
import {StyleSheet, Text} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  label: string
  isChecked: boolean
  /** One of several, of which only one can be ticked. */
  isRadio?: boolean
  onPress: () => void
  boxSize?: number
  emptyBoxColor?: string
  /** Stands in for the box: what a press does. */
  action?: string
  /** Stands in for the box. */
  mark?: ReactNode
  hideDivider?: boolean
  testID?: string
}

/** A line that is ticked and unticked as a whole. */
export function CheckRow({
  label,
  isChecked,
  isRadio = false,
  onPress,
  boxSize = 24,
  emptyBoxColor = colors.primary,
  action,
  mark,
  hideDivider = false,
  testID,
}: Props) {
  const styles = useStyles()
  const drawEnd = () => {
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
      style={[styles.row, hideDivider && styles.last]}
      onPress={onPress}
      {...(!action && {accessibilityRole: isRadio ? 'radio' : 'checkbox', 'aria-checked': isChecked})}
      testID={testID}
    >
      <Text style={styles.label}>{label}</Text>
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
  label: {flex: 1, color: colors.text, fontSize: normalizeText(13)},
  action: {color: colors.primaryBlue, fontSize: normalizeText(13)},
}))
