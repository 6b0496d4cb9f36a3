import {useEffect} from 'react'
import {useStore} from 'react-redux'

import {type StoreState, useAppDispatch} from '@/store/hooks'
import {dismissError, dismissToast} from '@/store/toast'

/** Loads something again. The banner that told of the failure goes: a new one tells if it fails once more. */
export function useRetry<Result>(load: () => Result) {
  const dispatch = useAppDispatch()
  return () => {
    dispatch(dismissError())
    return load()
  }
}

/** For what stands in place of something that failed: when this goes, the banner that told of the failure does, too. */
export function useBannerOfFailure() {
  const {getState, dispatch} = useStore<StoreState>()
  useEffect(() => {
    const {message} = getState().toast
    return () => {
      if (message.type === 'error' && getState().toast.message === message) dispatch(dismissToast())
    }
  }, [getState, dispatch])
}
