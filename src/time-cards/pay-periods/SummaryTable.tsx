import {Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {hourColors} from '../kit/hourColors'

type Props = {
  regular: string
  overtime: string
  assigned: string
  unassigned: string
  total: string
  isLoading?: boolean
}

/** Shows the hours of a pay period in the colours of its bars. */
export function SummaryTable({regular, overtime, assigned, unassigned, total, isLoading = false}: Props) {
  const styles = useStyles()
  const drawLine = (label: string, hours: string, color: string) => (
    <View style={styles.line} accessible={!isLoading}>
      <Text style={styles.label}>{isLoading ? '' : label}</Text>
      <View style={[styles.pill, {backgroundColor: isLoading ? colors.$color_gray_300 : color}]}>
        <Text style={styles.hours}>{isLoading ? ' ' : hours}</Text>
      </View>
    </View>
  )
  return (
    <View testID="summaryTable">
      <View style={styles.row}>
        <View style={[styles.column, styles.left]}>
          {drawLine('Regular', regular, hourColors.regular)}
          {drawLine('Overtime', overtime, hourColors.overtime)}
        </View>
        <View style={styles.column}>
          {drawLine('Assigned', assigned, hourColors.assigned)}
          {drawLine('Unassigned', unassigned, hourColors.unassigned)}
        </View>
      </View>
      <View style={styles.total}>{drawLine('Total Hours', total, colors.$color_gray_900)}</View>
    </View>
  )
}

const useStyles = surfaceStyles(surface => ({
  row: {flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: surface.border},
  column: {flex: 1, padding: 8, gap: 8},
  left: {borderRightWidth: 1, borderRightColor: surface.border},
  total: {padding: 8},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 4},
  label: {...typography.textXS, flexShrink: 1, color: surface.cvGray700},
  pill: {minWidth: 56, paddingHorizontal: 8, paddingVertical: 2, borderRadius: 10},
  hours: {...typography.textXS, ...typography.semiBold, color: colors.white, textAlign: 'center'},
}))
