import {useState} from 'react'

import {invalidateTime} from '@/api/cache/timeQueries'
import {addOrChange} from '@/api/request/sendOnce'
import {addTime, loadWorkOrder, refetch, updateTime} from '@/api/thunks/workOrders'
import type {TimeEntry} from '@/api-types/time'
import type {WorkOrderUserTime} from '@/api-types/workOrders'
import {useForm} from '@/components/useForm'
import {useModalForm} from '@/components/useModalForm'
import {FormScrollView} from '@/platform/FormScrollView'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {problemOf, type TimeSpan} from '@/time-cards/entry-form/timeSpan'
import {TimeSpanFields} from '@/time-cards/entry-form/TimeSpanFields'
import {Modal} from '@/ui-kit/Modal'
import {TextArea} from '@/ui-kit/TextArea'
import {formatDayMonthYear} from '@/utils/dates'
import {formatNotes} from '@/utils/formatNotes'
import {isSameTime} from '@/utils/isSameTime'

type Props = {
  isVisible: boolean
  /**
   * An entry that is stored in the work order itself. If it has no `work_order_user_time_id`, saving adds a new time.
   */
  timeEntry: TimeEntry
  workOrderId: number
  cancelPress: () => void
}

const HOUR_MS = 3_600_000

const formatDay = (day: Date) => {
  const text = formatDayMonthYear(day)
  return text === formatDayMonthYear(new Date()) ? 'Today' : text
}

type UserTime = Pick<WorkOrderUserTime, 'start_date' | 'end_date' | 'description'>

/** Looks for a time in the work order. Resolves with its id, or with undefined if it isn't there. */
const findUserTime =
  (
    workOrderId: number,
    {start_date, end_date, description}: UserTime,
  ): AppThunk<Promise<number | undefined>> =>
  async dispatch => {
    const {user_times} = await dispatch(loadWorkOrder(workOrderId))
    return user_times.find(
      time =>
        isSameTime(time.start_date, start_date) &&
        isSameTime(time.end_date, end_date) &&
        time.description === description,
    )?.id
  }

/**
 * The form for time that is stored in the work order itself, as it was before there were time cards. Mount
 * it only while it is open.
 */
export function UserTimesModal({isVisible, timeEntry, workOrderId, cancelPress}: Props) {
  const dispatch = useAppDispatch()
  const {start_date, end_date, notes, work_order_user_time_id: timeId} = timeEntry
  const {form, setForm, hasInput} = useForm(() => {
    const startTime = start_date ? new Date(start_date) : new Date(Date.now() - HOUR_MS)
    const endTime = end_date ? new Date(end_date) : new Date()
    const recorded: TimeSpan = {startTime, endTime, recordedStart: startTime, recordedEnd: endTime}
    return {...recorded, description: formatNotes(notes) ?? ''}
  })
  const [add] = useState(() => addOrChange<UserTime, number>())
  const {save, leave, isSaving} = useModalForm({
    close: cancelPress,
    hasInput,
    question: 'Discard this time?',
  })
  const problem = problemOf(form)

  const send = async () => {
    const {startTime, endTime, description} = form
    const time = {start_date: startTime.toISOString(), end_date: endTime.toISOString(), description}
    const change = (id: number) => dispatch(updateTime(id, time))
    try {
      if (timeId) await change(timeId)
      else
        await add(time, {
          send: () => dispatch(addTime({...time, work_order_id: workOrderId})).then(() => 0),
          async find(earlier) {
            const id = await dispatch(findUserTime(workOrderId, earlier))
            // An error was shown, but the time has been added after all. This toast replaces the error.
            if (id) dispatch(displayToast('Successfully added user time.', 'success'))
            return id
          },
          change,
        })
      refetch(dispatch, workOrderId, true)
      void invalidateTime()
      return true
    } catch {
      return false // The thunk has told the user why. The form keeps all that was entered.
    }
  }

  return (
    <Modal
      title={timeId ? 'Edit Time' : 'Add Time'}
      isVisible={isVisible}
      close={() => void leave()}
      showLoadingSpinner={isSaving}
      roundedEdges={false}
    >
      <FormScrollView style={{flex: 1}}>
        <TimeSpanFields
          span={form}
          onChange={span => setForm({...form, ...span})}
          problem={problem}
          dayInput={{label: 'Day', format: formatDay}}
        />
        <TextArea
          value={form.description}
          onChangeText={description => setForm({...form, description})}
          placeholder="Add Description..."
          accessibilityLabel="Description"
          autoCapitalize="none"
          autoCorrect={false}
          style={{minHeight: 96, maxHeight: 150, margin: 16}}
        />
      </FormScrollView>
      <Modal.ActionButton
        title="Save"
        disabled={isSaving || Boolean(problem) || !form.description}
        onPress={() => save(send)}
      />
    </Modal>
  )
}
