import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'

import {useFormExit} from '@/components/useFormExit'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {displayToast} from '@/store/toast'

type Form = {
  /** Sends the form. Resolves to the reason if that fails. */
  send: () => Promise<string | undefined>
  /** Called after saving, before the form closes. */
  onSaved?: () => void | Promise<void>
  close: () => void
  hasInput: boolean
  /** Names the form in messages to users who have left it. */
  topic: string
}

/** Saves the form and closes it. Users who have left it meanwhile get a message about the result. */
export function useTimeSaving({send, onSaved, close, hasInput, topic}: Form) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {isRunning, run} = useOneAtATime()
  // An earlier form may still be saving, although the user has left it.
  const isEarlierUnderWay = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus.saving)
  const [failure, setFailure] = useState<string>()
  const {leave, settle} = useFormExit({
    close,
    hasInput,
    question: 'Discard this time?',
    isSaving: isRunning,
  })

  const save = async () => {
    setFailure(undefined)
    const reason = await send()
    let isOpen = settle()
    if (!reason && isOpen && onSaved) {
      await onSaved()
      isOpen = settle()
    }
    if (reason && !(isOpen && navigation.isFocused())) dispatch(displayToast(`${topic}: ${reason}`, 'error'))
    if (!reason && !isOpen) dispatch(displayToast(`${topic}: Your time has been saved.`, 'success'))
    if (!isOpen) return
    if (reason) setFailure(reason)
    else close()
  }
  return {
    save: () => void run(save),
    leave,
    isSaving: isRunning || isEarlierUnderWay,
    failure,
    forgetFailure: () => setFailure(undefined),
  }
}
