import {useNavigation} from '@react-navigation/native'
import {type ComponentProps, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {getClock} from '@/api/thunks/clock'
import {askToConfirm} from '@/components/askToConfirm'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {SaveFailure} from '@/components/SaveFailure'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {Card} from '@/ui-kit/Card'
import {handFocusOn} from '@/ui-kit/modals/focus'
import {Skeleton} from '@/ui-kit/Skeleton'

import {isUserClockedIn, isUserOnBreak} from '../clockState'
import {breakEntryIntoEventRequestAndActiveEntryAppends} from '../entries'
import {TimeEntryModal} from '../entry-form/TimeEntryModal'
import {TIME_ENTRY_CHANGE_WORK_TITLE, TIME_ENTRY_CLOCK_IN_TITLE} from '../entry-form/titles'
import {type ActiveEntry, useUserActiveEntry} from '../queries/activeEntry'
import {useUserStatus} from '../queries/userStatus'
import {useEvents} from './EventsProvider'
import {PunchCardButtons} from './PunchCardButtons'

const WITHOUT_WORK = [
  'Your work could not be loaded',
  'Continue without it? You can choose it again later with "Change Work".',
] as const

type Sender = ComponentProps<typeof PunchCardButtons>['sender']

/** Returns the current work, which goes on during and after a break. If it isn't known, the user decides. */
async function workGoingOn(current: ActiveEntry | null | undefined) {
  if (!current && !(await askToConfirm(...WITHOUT_WORK))) return undefined
  return breakEntryIntoEventRequestAndActiveEntryAppends(current ?? {})
}

/** The card on which the user clocks in and out, and begins and ends breaks. */
export function PunchCard() {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {data: status, isLoading, refetch} = useUserStatus()
  const {data: activeEntry, isFetching} = useUserActiveEntry()
  const {clockOut, goOnBreak, endBreak, isPending} = useEvents()
  const {run} = useOneAtATime()
  const [openForm, setOpenForm] = useState<string>()
  const [sender, setSender] = useState<Sender>()
  const [failure, setFailure] = useState<{reason: string; state?: string}>()
  useEffect(() => handFocusOn(), [])

  const state = status?.time_tracking_state
  const send = (from: Sender, event: () => Promise<string | undefined>, target?: string) =>
    run(async () => {
      if (target) heapEvent(`AmbrelApp - Clock In Page - Click - ${target}`)
      setFailure(undefined)
      setSender(from)
      const reason = await event()
      setSender(undefined)
      if (!reason) return
      setFailure({reason, state: dispatch(getClock()).status?.time_tracking_state})
      // A user who presses "Clock-out" and leaves the page would otherwise think that it has worked.
      if (!navigation.isFocused()) dispatch(displayToast(`Time Cards: ${reason}`, 'error'))
    })
  const open = (title: string, event: string) => {
    heapEvent(event)
    setFailure(undefined)
    setOpenForm(title)
  }

  return (
    <Card isInColumn containerStyles={styles.card} cardContainerStyles={styles.content}>
      <View testID="punchCard">
        {isLoading ? (
          <Skeleton width="100%" height={40} borderRadius={4} />
        ) : !status ? (
          <PickerTryAgain
            text="We could not find out whether you are clocked in."
            onPress={() => void refetch()}
          />
        ) : (
          <PunchCardButtons
            isClockedIn={isUserClockedIn(status)}
            isOnBreak={isUserOnBreak(status)}
            isSaving={isPending}
            sender={sender}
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
