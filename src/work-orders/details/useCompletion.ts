import {useQueryClient} from '@tanstack/react-query'
import {use, useState} from 'react'

import {explain} from '@/api/request/ApiError'
import {getFormattedFailedItems} from '@/api/rules/taskListRules'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {FAILURE_TOAST} from '@/ui-kit/toast/failureToast'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'

import {loadForCompletion, loadMeters} from '../completion/loadForCompletion'
import {COMPLETION_OBSTACLES, type CompletionObstacle} from '../completionGate'
import type {DetailsNavigation} from './routes'

type Props = {
  workOrderId: number
  navigation: DetailsNavigation
  /** Scrolls to the place where the user can do what is missing. */
  showObstacle: (obstacle: CompletionObstacle) => void
}

/** Opens the completion of a work order or an inspection, after checking that the user has done everything else. */
export function useCompletion({workOrderId, navigation, showObstacle}: Props) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const {show} = use(ToastContext)
  const {isRunning: isChecking, run} = useOneAtATime({savesNothing: true})
  const [isCompleting, setIsCompleting] = useState(false)

  const open = async () => {
    const {workOrder, isFinished, obstacle} = await dispatch(loadForCompletion(workOrderId, cache))
    const {work_order_type_id, work_order_task_list_items} = workOrder
    if (isFinished) {
      const title = getWorkOrderTitle(workOrderId, work_order_type_id)
      dispatch(displayToast(`${title} has been completed in the meantime.`, 'info'))
      return
    }
    if (obstacle) {
      show({...FAILURE_TOAST, message: COMPLETION_OBSTACLES[obstacle]})
      showObstacle(obstacle)
      return
    }
    await dispatch(loadMeters(workOrder, cache))
    if (!navigation.isFocused()) return // The user has opened another screen.
    if (work_order_type_id === WORK_ORDER_TYPE_ID.inspection) {
      const failedItems = getFormattedFailedItems(work_order_task_list_items)
      navigation.navigate('InspectionComplete', {workOrderId, failedItems})
    } else setIsCompleting(true)
  }

  const complete = async () => {
    try {
      await open()
    } catch (error) {
      dispatch(displayToast(explain(error, 'We could not check whether everything is done.'), 'error'))
    }
  }
  return {complete: () => void run(complete), isChecking, isCompleting, close: () => setIsCompleting(false)}
}
