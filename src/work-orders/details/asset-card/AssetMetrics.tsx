import {StyleSheet, Text, View} from 'react-native'

import type {AssetStatusRecord} from '@/api-types/assets'
import {TextRow} from '@/components/TextRow'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {getDistanceName, localizeOdometer} from '@/utils/readings'
import {capitalizeFirstLetter} from '@/utils/texts'

/** Returns the value of a meter, or undefined if the meter has never counted. */
const read = (meter?: number | null) => (Number(meter) > 0 ? Number(meter).toFixed(2) : undefined)

export function AssetMetrics({status}: {status?: AssetStatusRecord}) {
  const styles = useStyles()
  return (
    <View style={[layout.row, styles.divided]}>
      <Metric heading="Hours" value={read(status?.hours)} />
      <Metric
        heading={`${capitalizeFirstLetter(getDistanceName())}s`}
        value={read(localizeOdometer(status?.odometer))}
      />
    </View>
  )
}

function Metric({heading, value}: {heading: string; value?: string}) {
  const styles = useStyles()
  return (
    <View style={layout.cell} accessible>
      <Text style={styles.heading}>{heading}</Text>
      <Text style={value ? styles.value : styles.missing}>{value ?? 'N/A'}</Text>
    </View>
  )
}

export const AssetMetricsLoading = () => (
  <View style={layout.row}>
    {['hours', 'odometer'].map(meter => (
      <View key={meter} style={layout.cell}>
        <TextRow size="small" />
        <TextRow />
      </View>
    ))}
  </View>
)

const layout = StyleSheet.create({
  row: {flexDirection: 'row', marginLeft: 15, paddingVertical: 12},
  cell: {flex: 1, gap: 2},
})

const useStyles = surfaceStyles(colors => ({
  divided: {borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border},
  heading: {...typography.textXS, color: colors.cvGray700},
  value: {...typography.textM, ...typography.semiBold, color: colors.cvGray800},
  missing: {...typography.textM, color: colors.cvGray700},
}))
