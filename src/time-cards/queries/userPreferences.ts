import {useQuery} from '@tanstack/react-query'

import type {TimeTrackingPreferences} from '@/api-types/time'

import {own, request} from '../requests'
import {USER_PREFERENCES_QUERY_KEY} from './queryKeys'

export const fetchUserPreferences = () =>
  request.get<{preferences?: TimeTrackingPreferences}>(own('/preferences'))

export const useUserPreferences = () =>
  useQuery({queryKey: [USER_PREFERENCES_QUERY_KEY], queryFn: fetchUserPreferences})
