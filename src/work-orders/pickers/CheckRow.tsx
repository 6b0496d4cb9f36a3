import {StyleSheet, Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  label: string
  isChecked: boolean
  onPress: () => void
  boxSize?: number
  emptyBoxColor?: string
  /** Stands in for the box: what a press does. */
  action?: string
  testID?: string
}

/** A line that is ticked and unticked as a whole. */
export function CheckRow({
  label,
  isChecked,
  onPress,
  boxSize = 24,
  emptyBoxColor = colors.primary,
  action,
  testID,
}: Props) {
  const styles = useStyles()
  const box = isChecked
    ? ({name: 'check-square', type: 'solid', color: colors.primary} as const)
    : ({name: 'square', type: 'light', color: emptyBoxColor} as const)
  return (
    <Touchable
      style={styles.row}
      onPress={onPress}
      {...(!action && {accessibilityRole: 'checkbox', 'aria-checked': isChecked})}
      testID={testID}
    >
      <Text style={styles.label}>{label}</Text>
      <View>{action ? <Text style={styles.action}>{action}</Text> : <Icon {...box} size={boxSize} />}</View>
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
  label: {flex: 1, color: colors.text, fontSize: normalizeText(13)},
  action: {color: colors.primaryBlue, fontSize: normalizeText(13)},
}))
