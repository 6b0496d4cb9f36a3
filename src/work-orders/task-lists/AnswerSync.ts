import {useEffect} from 'react'

import {sendEntries, resumeEntries} from '@/api/thunks/answerQueue'
import {useAuth} from '@/identity/useAuth'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {useAutoRetry} from '@/uploads/useAutoRetry'

/** Sends answers to tasks again if they could not be sent. It draws nothing, and works on every screen. */
export function AnswerSync() {
  const dispatch = useAppDispatch()
  const userId = useAuth().user?.user_id
  // When the app starts, the user may be known before the device has read the saved answers.
  const areEntriesLeft = useAppSelector(({signedOutEntries}) =>
    Boolean(userId && signedOutEntries.byUser[userId]),
  )
  useEffect(() => {
    if (userId && areEntriesLeft) dispatch(resumeEntries(userId))
  }, [userId, areEntriesLeft, dispatch])
  const answers = useAppSelector(({taskEntries}) => {
    const delayed = Object.values(taskEntries.byKey).filter(({isDelayed}) => isDelayed)
    if (delayed.some(({status}) => status === 'entered')) return 'failed'
    return delayed.length > 0 ? 'underway' : 'done'
  })
  useAutoRetry(answers, () => void dispatch(sendEntries()))
  return null
}
