import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {useTimeTrackingEntries} from '@/api/work-order-service/useTimeTrackingEntries'
import type {TimeEntry} from '@/api-types/time'
import {TryAgain} from '@/components/TryAgain'
import {useNow} from '@/components/useNow'
import {useAppSelector} from '@/store/hooks'
import {Card} from '@/ui-kit/Card'
import {LoadingRow, SIZES} from '@/ui-kit/LoadingRow'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import type {DetailsCardProps} from '../details/layout.types'
import {FORM_MODE_ADD_TIME} from './entryForm'
import {TimeEntryForm} from './TimeEntryForm'
import {Timeline} from './Timeline'
import {calculateTotalTime, groupTimeByUser, withUser} from './timeRules'

/** The card that shows how much time people have spent on a work order. */
export function TimeTrackingCard({workOrderId, workOrder}: DetailsCardProps) {
  const [isFormOpen, setIsFormOpen] = useState(false)
  const companyId = useAppSelector(({auth}) => auth.user.company_id)
  const {data, dataUpdatedAt, isError, refetch} = useTimeTrackingEntries(
    {companyId, queryParams: {work_order_id: workOrderId}},
    {enabled: Boolean(workOrderId && companyId)},
  )
  const events = getWorkOrderTypeEvents(workOrder?.work_order_type_id)

  const addTime = () => {
    if (workOrder) events.touchAddTime({workorder_id: workOrderId})
    setIsFormOpen(true)
  }
  return (
    <Card isInColumn>
      <Card.Header title="Time Tracking" rightActionText="Add Time" rightActionOnPress={addTime} />
      {isError && <TryAgain text="The time could not be loaded." onPress={() => void refetch()} />}
      {data ? (
        <TimeTrackingContent
          workOrderId={workOrderId}
          timeEntries={data}
          loadedAt={dataUpdatedAt}
          onShowBreakdown={() => events.touchShowBreakdown({workorder_id: workOrderId})}
        />
      ) : (
        !isError && <TimeTrackingLoading />
      )}
      {isFormOpen && (
        <TimeEntryForm
          isVisible
          mode={FORM_MODE_ADD_TIME}
          title="Add time"
          workOrderId={workOrderId}
          cancelPress={() => setIsFormOpen(false)}
        />
      )}
    </Card>
  )
}

type ContentProps = {
  workOrderId: number
  timeEntries: TimeEntry[]
  /** When the entries were loaded. */
  loadedAt: number
  onShowBreakdown: () => void
}

function TimeTrackingContent({workOrderId, timeEntries, loadedAt, onShowBreakdown}: ContentProps) {
  const styles = useStyles()
  const [isBrokenDown, setIsBrokenDown] = useState(false)
  // Running time goes on while the user works with this card on the screen.
  const now = Math.max(useNow(), loadedAt)
  if (timeEntries.length === 0) return <Text style={styles.empty}>No Time Tracked on Work Order</Text>

  const ownedEntries = withUser(timeEntries)
  const users = groupTimeByUser(ownedEntries, now)
  const toggle = () => {
    if (!isBrokenDown) onShowBreakdown()
    setIsBrokenDown(!isBrokenDown)
  }
  return (
    <>
      <View style={styles.metrics}>
        <Metric label="Time Spent" value={calculateTotalTime(ownedEntries, now)} />
        <Metric label="Users Worked" value={users.length} isSecond />
      </View>
      {users.map(({id, fullName, duration}) => (
        <View key={id} style={styles.user} testID={`user-time-${id}`}>
          <Text style={styles.name}>{fullName}</Text>
          <Text style={styles.text}>{duration}</Text>
        </View>
      ))}
      {isBrokenDown && <Timeline workOrderId={workOrderId} timeEntries={ownedEntries} now={now} />}
      <Touchable style={styles.toggle} makesWay onPress={toggle}>
        <Text style={styles.link}>{isBrokenDown ? 'Hide Breakdown' : 'Show Breakdown'}</Text>
      </Touchable>
    </>
  )
}

type MetricProps = {label: string; value: string | number; isSecond?: boolean}

function Metric({label, value, isSecond}: MetricProps) {
  const styles = useStyles()
  return (
    <View style={[styles.metric, isSecond && styles.second]}>
      <Text style={styles.text}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  )
}

/** Shows grey bars while the time is being loaded. */
function TimeTrackingLoading() {
  const styles = useStyles()
  return (
    <View style={{paddingBottom: 16}}>
      <View style={styles.metrics}>
        {[false, true].map(isSecond => (
          <View key={String(isSecond)} style={[styles.metric, isSecond && styles.second]}>
            <LoadingRow width={SIZES.SMALL} />
            <LoadingRow width={SIZES.LARGE} />
          </View>
        ))}
      </View>
      {[1, 2].map(row => (
        <View key={row} style={styles.user}>
          <View style={{flex: 2}}>
            <LoadingRow width={SIZES.LARGE} />
          </View>
          <View style={{flex: 1}}>
            <LoadingRow width={SIZES.FULL} />
          </View>
        </View>
      ))}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  empty: {...typography.textM, padding: 24, color: colors.cvGray700, textAlign: 'center'},
  metrics: {flexDirection: 'row', marginVertical: 16},
  metric: {flex: 1, gap: 4, paddingHorizontal: 15},
  second: {borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: colors.border},
  user: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 16,
    marginHorizontal: 15,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  text: {...typography.textM, color: colors.text},
  value: {...typography.textL, ...typography.semiBold, color: colors.text},
  name: {...typography.textM, ...typography.semiBold, flexShrink: 1, color: colors.text},
  toggle: {alignItems: 'center', justifyContent: 'center', minHeight: MIN_TOUCH_SIZE},
  link: {...typography.textS, color: colors.primaryBlue},
}))
