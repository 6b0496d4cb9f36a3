import {StyleSheet, Text, View} from 'react-native'

import type {useUpcomingServices} from '@/api/queries/services'
import {LineTryAgain} from '@/components/LineTryAgain'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {IntervalRow, IntervalRowLoading} from './IntervalRow'

type Props = {
  assetId: number
  services: ReturnType<typeof useUpcomingServices>
  onNavigateToWorkOrder: (workOrderId: number) => void
}

/** Lists the next services of an asset, and how soon they are due. */
export function ServiceIntervals({assetId, services, onNavigateToWorkOrder}: Props) {
  const styles = useStyles()
  const {data, isPending, refetch} = services
  if (isPending) return <ServiceIntervalsLoading />
  if (!data) {
    return <LineTryAgain text="The service intervals could not be loaded." onPress={() => void refetch()} />
  }

  const rows = data.flatMap(service => service.intervals.map(interval => ({service, interval})))
  if (rows.length === 0) return <Text style={[styles.divided, styles.empty]}>No Maintenance Intervals</Text>
  return rows.map(({service, interval}) => (
    <View
      key={`${service.maintenance_group_interval_id}_${interval.time_interval_id}_${interval.usage_interval_id}`}
      style={styles.divided}
    >
      <IntervalRow
        assetId={assetId}
        service={service}
        interval={interval}
        onNavigateToWorkOrder={onNavigateToWorkOrder}
      />
    </View>
  ))
}

export const ServiceIntervalsLoading = () => (
  <View style={{paddingHorizontal: 15}}>
    <IntervalRowLoading />
  </View>
)

const useStyles = surfaceStyles(colors => ({
  divided: {
    marginLeft: 15,
    paddingRight: 15,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  empty: {
    ...typography.textS,
    ...typography.bold,
    paddingVertical: 15,
    textAlign: 'center',
    color: colors.cvGray800,
  },
}))
