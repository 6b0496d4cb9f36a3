import {useEffect, useState} from 'react'
import {useStore} from 'react-redux'

import {type StoreState, useAppDispatch} from '@/store/hooks'
import {dismissError, dismissToast} from '@/store/toast'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** A banner that is older than this belongs to another failure, because many failures show no banner. */
const BANNER_PRECEDES_BY_MS = 1000

/** Makes a function that loads something again and closes the banner of its failure. A new failure shows a new one. */
export function useRetry<Result>(load: () => Result) {
  const dispatch = useAppDispatch()
  return () => {
    dispatch(dismissError())
    guardLastPress() // on a quick line, what was missing soon stands here
    return load()
  }
}

/**
 * For a component that replaces something that has failed. Closes the banner of the failure when the component goes or
 * its screen is left. (The drawer keeps screens that are left.)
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
