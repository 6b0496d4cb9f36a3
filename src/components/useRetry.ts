import {useEffect, useState} from 'react'
import {useStore} from 'react-redux'

import {type StoreState, useAppDispatch} from '@/store/hooks'
import {dismissError, dismissToast} from '@/store/toast'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** An older banner tells of something else: many failures have none. */
const BANNER_PRECEDES_BY_MS = 1000

/** Loads something again. The banner that told of the failure goes: a new one tells if it fails once more. */
export function useRetry<Result>(load: () => Result) {
  const dispatch = useAppDispatch()
  return () => {
    dispatch(dismissError())
    return load()
  }
}

/**
 * For what stands in place of something that failed: when this goes, or its screen is left, the banner that told of the
 * failure goes, too. The drawer keeps the screens that are left.
 */
export function useBannerOfFailure() {
  const {getState, dispatch} = useStore<StoreState>()
  const isShown = useIsScreenShown()
  const [banner] = useState(() => {
    const {message, shownAt} = getState().toast
    return message.type === 'error' && Date.now() - shownAt < BANNER_PRECEDES_BY_MS ? message : undefined
  })
  useEffect(() => {
    if (!isShown || !banner) return
    return () => {
      if (getState().toast.message === banner) dispatch(dismissToast())
    }
  }, [getState, dispatch, isShown, banner])
}
