import {useFocusEffect, useIsFocused} from '@react-navigation/native'
import {useCallback, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {refetchClock} from '@/api/thunks/clock'
import {stopTime} from '@/api/thunks/stopTime'
import {BREAK_STATE} from '@/api/thunks/timeRequests'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import {useLocation} from '@/components/location/LocationContext'
import {TryAgain} from '@/components/TryAgain'
import {useNetworkStatus} from '@/components/useNetworkStatus'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useOnReconnect} from '@/identity/useOnReconnect'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {Button, type ButtonProps} from '@/ui-kit/Button'
import {Icon} from '@/ui-kit/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {TimeEntryForm} from './TimeEntryForm'

type Props = {
  workOrderId: number
  workOrderTypeId: number
  /** Called when the user has started time here, or added details to it. */
  onEntrySaved: (saved: {workOrderId: number}) => void
}

/**
 * Returns the user's clock as the server has last sent it. It loads again when the screen, the connection or the app comes
 * back: the user may have started or stopped their time on another device.
 */
function useClock() {
  const dispatch = useAppDispatch()
  const {isOffline} = useNetworkStatus()
  const [hasFailed, setHasFailed] = useState(false)
  const {activeEntry, saving, status} = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus)
  const reload = useCallback(async () => {
    setHasFailed(false)
    setHasFailed(!(await dispatch(fetchTimeTrackingStatus())))
  }, [dispatch])
  useFocusEffect(
    useCallback(() => {
      if (!isOffline) void reload()
    }, [isOffline, reload]),
  )
  const isFocused = useIsFocused()
  useOnReconnect(reason => {
    // Without a message: right after a phone was unlocked, it often has no connection yet.
    if (reason === 'foreground' && isFocused) void dispatch(refetchClock())
  })
  const isKnown = status !== null && activeEntry !== undefined
  return {
    activeEntry,
    saving,
    isKnown,
    isUnreachable: !isKnown && (hasFailed || isOffline),
    reload,
  }
}

/** Starts and stops the user's time on a work order. */
export function PunchCard({workOrderId, workOrderTypeId, onEntrySaved}: Props) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const {location} = useLocation()
  const {activeEntry, saving, isKnown, isUnreachable, reload} = useClock()
  const {run} = useOneAtATime()
  const [isFormOpen, setIsFormOpen] = useState(false)
  const events = getWorkOrderTypeEvents(workOrderTypeId)
  const event = {workorder_id: workOrderId}
  const isRunningHere = activeEntry?.work_order_id === workOrderId
  // New details start a new entry of work. During a lunch break, this would end the break.
  const canAddDetails = isRunningHere && activeEntry.event_type !== BREAK_STATE

  const start = () => {
    events.touchDetailsStartTime(event)
    setIsFormOpen(true)
  }
  const stop = () => {
    events.touchDetailsStopTime(event)
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return dispatch(stopTime({latitude, longitude}))
  }
  const closeForm = () => {
    setIsFormOpen(false)
    // The form's last try may have reached the server, although the form got no answer.
    void dispatch(refetchClock())
  }

  const button: ButtonProps = !isKnown
    ? {buttonType: 'secondary', title: 'Please wait'}
    : isRunningHere
      ? {buttonType: 'tertiary', title: 'Stop time', onPress: () => void run(stop)}
      : {buttonType: 'primary', title: 'Start time', onPress: start}
  const isBusy = saving || !isKnown

  return (
    <View>
      {isUnreachable ? (
        <TryAgain text="We could not find out whether your time is running." onPress={() => void reload()} />
      ) : (
        <Button {...button} disabled={isBusy} pending={isBusy} containerStyle={styles.button} />
      )}
      {canAddDetails && <AddNotesButton disabled={saving} onPress={() => setIsFormOpen(true)} />}
      {isFormOpen && (
        <TimeEntryForm
          isVisible
          title="Start time"
          workOrderId={workOrderId}
          entry={isRunningHere ? activeEntry : undefined}
          cancelPress={closeForm}
          onEntrySaved={onEntrySaved}
        />
      )}
    </View>
  )
}

/** Opens the details of the running time. */
function AddNotesButton({disabled, onPress}: {disabled: boolean; onPress: () => void}) {
  const styles = useStyles()
  const {primaryBlue} = useSurface()
  return (
    <Touchable style={[styles.row, disabled && styles.disabled]} disabled={disabled} onPress={onPress}>
      <Icon name="plus-circle" size={20} color={primaryBlue} />
      <Text style={styles.link}>Add time details</Text>
      <Icon name="chevron-right" size={16} color={primaryBlue} />
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  button: {margin: 15},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: MIN_TOUCH_SIZE,
    paddingHorizontal: 15,
    paddingVertical: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  disabled: {opacity: 0.25},
  link: {...typography.textS, flex: 1, color: colors.primaryBlue},
}))
