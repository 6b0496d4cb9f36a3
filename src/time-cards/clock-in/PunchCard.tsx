import {type ComponentProps, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {askToConfirm} from '@/components/askToConfirm'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {SaveFailure} from '@/components/SaveFailure'
import {Card} from '@/ui-kit/Card'
import {handFocusOn} from '@/ui-kit/modals/focus'
import {Skeleton} from '@/ui-kit/Skeleton'

import {isBreak, isMissingStatus, isOn} from '../clockState'
import {breakEntryIntoEventRequestAndActiveEntryAppends} from '../entries'
import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import {TIME_ENTRY_CHANGE_WORK_TITLE, TIME_ENTRY_CLOCK_IN_TITLE} from '../entry-form/titles'
import {readActiveEntry, useUserActiveEntry} from '../queries/activeEntry'
import {getHeldState, useUserStatus} from '../queries/userStatus'
import {useEvents} from './EventsProvider'
import {PunchCardButtons} from './PunchCardButtons'

const WITHOUT_WORK = [
  'Your work could not be loaded',
  'Continue without it? You can choose it again later with "Change Work".',
] as const

type Sender = ComponentProps<typeof PunchCardButtons>['sender']

/** The card on which the user clocks in and out, and begins and ends breaks. */
export function PunchCard() {
  const {data: status, isLoading, refetch} = useUserStatus()
  const {data: activeEntry, isFetching} = useUserActiveEntry(status)
  const {clockOut, goOnBreak, endBreak, isPending} = useEvents()
  const [openForm, setOpenForm] = useState<string>()
  const [sender, setSender] = useState<Sender>()
  const [failure, setFailure] = useState<{reason: string; state?: string}>()
  useEffect(() => handFocusOn(), [])

  const state = status?.time_tracking_state
  const send = async (from: Sender, event: () => Promise<string | undefined>, target?: string) => {
    if (target) heapEvent(`AmbrelApp - Clock In Page - Click - ${target}`)
    setFailure(undefined)
    setSender(from)
    const reason = await event()
    setSender(undefined)
    setFailure(reason ? {reason, state: getHeldState()} : undefined)
  }
  /** Returns the current work, which goes on during and after a break. If it can't be loaded, the user decides. */
  const workGoingOn = async () => {
    const current = await readActiveEntry(status)
    const entry = current === undefined ? activeEntry : current
    if (entry === undefined && !(await askToConfirm(...WITHOUT_WORK))) return undefined
    return breakEntryIntoEventRequestAndActiveEntryAppends(entry ?? {})
  }
  const open = (title: string, event: string) => {
    heapEvent(event)
    setFailure(undefined)
    setOpenForm(title)
  }

  return (
    <Card isInColumn containerStyles={styles.card} cardContainerStyles={styles.content}>
      <View testID="punchCard">
        {isMissingStatus(status) && isLoading ? (
          <Skeleton width="100%" height={40} borderRadius={4} />
        ) : isMissingStatus(status) ? (
          <PickerTryAgain
            text="We could not find out whether you are clocked in."
            onPress={() => void refetch()}
          />
        ) : (
          <PunchCardButtons
            isClockedIn={isOn(state)}
            isOnBreak={isBreak(state)}
            isSaving={isPending}
            sender={sender}
            // After a clock-in on another device, the cache still holds "no work" from the last clock-out.
            isWorkLoading={isFetching && !activeEntry}
            onClockIn={() => open(TIME_ENTRY_CLOCK_IN_TITLE, 'AmbrelApp - Time Cards - Click - Clock In')}
            onClockOut={() => void send('main', clockOut, 'Clock Out')}
            onBreak={() => void send('break', () => goOnBreak(workGoingOn), 'Take A Break')}
            offBreak={() => void send('main', () => endBreak(workGoingOn))}
            onChangeWork={() =>
              open(TIME_ENTRY_CHANGE_WORK_TITLE, 'AmbrelApp - Clock In Page - Click - Change Work')
            }
          />
        )}
        {/* After the clock has changed, the failure is hidden: the event may have been saved after all. */}
        <SaveFailure text={failure?.state === state ? failure?.reason : undefined} />
      </View>
      {openForm && (
        <TimeEntryModal
          isVisible
          title={openForm}
          currentTimeEntry={openForm === TIME_ENTRY_CHANGE_WORK_TITLE ? activeEntry : undefined}
          cancelPress={() => setOpenForm(undefined)}
        />
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: {marginHorizontal: 8},
  content: {justifyContent: 'center', minHeight: 92, padding: 16},
})
