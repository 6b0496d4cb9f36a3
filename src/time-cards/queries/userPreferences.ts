import {useQuery} from '@tanstack/react-query'

import type {TimeTrackingPreferences} from '@/api-types/time'

import {own, request} from '../requests'
import {USER_PREFERENCES_QUERY_KEY} from './queryKeys'

export const fetchUserPreferences = () =>
  request.get<{preferences?: TimeTrackingPreferences}>(own('/preferences'))

/** The preferences stay cached until sign-out: each time they are loaded, the tiles of the dashboard may move. */
export const useUserPreferences = () =>
  useQuery({queryKey: [USER_PREFERENCES_QUERY_KEY], queryFn: fetchUserPreferences, gcTime: Infinity})
