import {Text} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDurationFromHours} from '../dates'

type Props = {regular?: number; overtime?: number}

/** "38h 30m Reg 2h 0m OT" */
export function WorkedHours({regular, overtime}: Props) {
  const styles = useStyles()
  return (
    <Text style={styles.hours}>
      {formatDurationFromHours(regular)} Reg
      {overtime ? <Text style={styles.overtime}> {formatDurationFromHours(overtime)} OT</Text> : null}
    </Text>
  )
}

const useStyles = surfaceStyles(colors => ({
  hours: {...typography.textS, color: colors.text},
  overtime: {color: colors.negative},
}))
