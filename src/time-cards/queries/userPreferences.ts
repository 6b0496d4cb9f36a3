import {useQuery} from '@tanstack/react-query'

import {loadPreferences} from '@/api/thunks/stopTime'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {USER_PREFERENCES_QUERY_KEY} from './queryKeys'

/** Loads the user's preferences for time tracking into the store, once until the sign-out. */
export function useUserPreferences() {
  const dispatch = useAppDispatch()
  useQuery({queryKey: [USER_PREFERENCES_QUERY_KEY], queryFn: () => dispatch(loadPreferences())})
  const preferences = useAppSelector(({timecards}) => timecards.preferences.preferences)
  return {data: preferences ? {preferences} : undefined}
}
