import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {useMaintenanceGroupInterval} from '@/api/queries/services'
import type {UpcomingService, UpcomingServiceInterval} from '@/api-types/maintenance'
import {TextRow} from '@/components/TextRow'
import {Button} from '@/ui-kit/Button'
import {ProgressBar} from '@/ui-kit/ProgressBar'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {
  getIntervalRemaining,
  getNextInterval,
  getPercentage,
  getPreviousInterval,
  getStrokeColor,
  isOverdue,
} from './serviceIntervals'
import {useGenerateEarly} from './useGenerateEarly'

type Props = {
  assetId: number
  service: UpcomingService
  interval: UpcomingServiceInterval
  barHeight?: number
  /** Opens the work order after the user has created it. */
  onNavigateToWorkOrder: (workOrderId: number) => void
}

/** Shows how much of a service interval is used. A press offers to create its work order before it is due. */
export function IntervalRow({assetId, service, interval, barHeight = 10, onNavigateToWorkOrder}: Props) {
  const styles = useStyles()
  const {data, isPending, refetch} = useMaintenanceGroupInterval(service.maintenance_group_interval_id)
  const [isAsking, setIsAsking] = useState(false)
  const generation = useGenerateEarly({assetId, service, interval}, onNavigateToWorkOrder)
  const canGenerate = !interval.work_order_id

  if (isPending) return <IntervalRowLoading />
  if (!data?.service_interval) {
    return (
      <View style={[styles.row, styles.line]}>
        <Text style={[styles.text, styles.name]}>This service interval could not be loaded.</Text>
        <Button title="Try again" buttonType="link" size="small" onPress={() => void refetch()} />
      </View>
    )
  }
  if (isAsking && canGenerate) {
    return (
      <GenerateEarlyModal
        isSending={generation.isPending}
        onGenerate={generation.generate}
        onCancel={() => setIsAsking(false)}
      />
    )
  }

  const lengths = data.service_interval
  const Container = canGenerate ? Touchable : View
  return (
    <Container
      style={styles.row}
      accessible
      {...(canGenerate && {makesWay: true, onPress: () => setIsAsking(true)})}
    >
      <View style={styles.line}>
        <Text style={[styles.text, styles.name]}>{data.name}</Text>
        <Text style={[styles.text, styles.remaining, isOverdue(interval) && styles.overdue]}>
          {getIntervalRemaining(interval, lengths)}
        </Text>
      </View>
      <ProgressBar
        percentage={getPercentage(interval)}
        height={barHeight}
        color={getStrokeColor(interval)}
        isFramed
      />
      <View style={styles.line}>
        <Text style={styles.point}>{getPreviousInterval(interval, lengths)}</Text>
        <Text style={styles.point}>{getNextInterval(interval, lengths)}</Text>
      </View>
    </Container>
  )
}

type GenerationProps = {isSending: boolean; onGenerate: () => void; onCancel: () => void}

const GenerateEarlyModal = ({isSending, onGenerate, onCancel}: GenerationProps) => (
  <View style={layout.buttons}>
    <Button
      title="Generate Early"
      pending={isSending}
      disabled={isSending}
      onPress={onGenerate}
      containerStyle={layout.button}
    />
    <Button
      title="Cancel"
      buttonType="secondary"
      disabled={isSending}
      onPress={onCancel}
      containerStyle={layout.button}
    />
  </View>
)

/** The placeholder while a row loads. It is as high as the row, so that the lines below don't move. */
export const IntervalRowLoading = () => (
  <View style={[layout.row, {gap: 0}]}>
    <TextRow size="small" height={10} />
    <TextRow size="full" height={8} />
    <View style={layout.line}>
      <View style={layout.point}>
        <TextRow size="small" height={10} />
      </View>
      <View style={[layout.point, layout.lastPoint]}>
        <TextRow size="small" height={10} />
      </View>
    </View>
  </View>
)

const layout = StyleSheet.create({
  row: {paddingVertical: 12, gap: 6},
  line: {flexDirection: 'row', justifyContent: 'space-between', gap: 12},
  point: {flex: 1},
  lastPoint: {alignItems: 'flex-end'},
  buttons: {flexDirection: 'row', gap: 12, paddingVertical: 15},
  button: {flex: 1},
})

const useStyles = surfaceStyles(colors => ({
  row: layout.row,
  line: layout.line,
  text: {...typography.textS, color: colors.cvGray800},
  name: {flexShrink: 1},
  remaining: {flexShrink: 1, textAlign: 'right'},
  overdue: {color: colors.negative},
  point: {...typography.textXS, color: colors.cvGray700},
}))
