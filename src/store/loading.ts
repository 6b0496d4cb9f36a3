import {slice} from './slice'

/** The busy overlay is shown while there is an operation in `fetchesInProgress`, or while `isVisible` is true. */
export type LoadingFlags = {
  fetchesInProgress: Record<string, true>
  isVisible: boolean
  text: string
}

const initialState: LoadingFlags = {fetchesInProgress: {}, isVisible: false, text: ''}

const {on, reducer} = slice(initialState)
export const loading = reducer

type Operation = {key: string; isFetching: boolean; isRefreshing?: boolean; text?: string}

export const TOGGLE_FETCHING_BY_KEY = 'TOGGLE FETCHING BY KEY'
/**
 * Begins or ends an operation. The busy overlay is shown meanwhile, but not for a pull to refresh: it has a spinner.
 */
export const toggleIsFetchingByKey = on(
  TOGGLE_FETCHING_BY_KEY,
  ({key, isFetching, isRefreshing = false, text = ''}: Operation) => ({
    key,
    isVisible: !isRefreshing && isFetching,
    text,
  }),
  ({fetchesInProgress}, {key, isVisible, text}) => {
    const {[key]: _, ...others} = fetchesInProgress
    return {fetchesInProgress: isVisible ? {...others, [key]: true} : others, text}
  },
)

export const LOADING_IS_VISIBLE = 'LOADING / SET VISIBLE'
export const loadingSetIsVisible = on(
  LOADING_IS_VISIBLE,
  (visible: boolean, isRefreshing: boolean = false, text: string = '') => ({
    isVisible: !isRefreshing && visible,
    text,
  }),
)
