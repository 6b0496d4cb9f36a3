import {useEffect} from 'react'

import {useAppDispatch} from '@/store/hooks'
import {dismissError} from '@/store/toast'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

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
  const dispatch = useAppDispatch()
  const isShown = useIsScreenShown()
  useEffect(() => {
    if (isShown) return () => void dispatch(dismissError())
  }, [dispatch, isShown])
}
