import {useAppDispatch} from '@/store/hooks'
import {dismissError} from '@/store/toast'

/** Loads something again. The banner that told of the failure goes: a new one tells if it fails once more. */
export function useRetry<Result>(load: () => Result) {
  const dispatch = useAppDispatch()
  return () => {
    dispatch(dismissError())
    return load()
  }
}
