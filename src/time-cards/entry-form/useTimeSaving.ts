import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'

import {useModalForm} from '@/components/useModalForm'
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
  // An earlier form may still be saving, although the user has left it.
  const isEarlierUnderWay = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus.saving)
  const [failure, setFailure] = useState<string>()
  const {save, leave, isSaving} = useModalForm({close, hasInput, question: 'Discard this time?'})

  const sendForm = async (isOpen: () => boolean) => {
    setFailure(undefined)
    const reason = await send()
    if (reason) {
      setFailure(reason)
      if (!isOpen() || !navigation.isFocused()) dispatch(displayToast(`${topic}: ${reason}`, 'error'))
      return false
    }
    if (isOpen()) await onSaved?.()
    if (!isOpen()) dispatch(displayToast(`${topic}: Your time has been saved.`, 'success'))
    return true
  }
  return {
    save: () => save(sendForm),
    leave,
    isSaving: isSaving || isEarlierUnderWay,
    failure,
    forgetFailure: () => setFailure(undefined),
  }
}
