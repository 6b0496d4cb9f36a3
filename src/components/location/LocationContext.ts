import {createContext, useContext} from 'react'

import type {Fix} from '@/platform/location.types'

export type LocationState = {
  /** null until the device has found its position, and whenever there is an error. */
  location: Fix | null
  /** A short sentence that tells why there is no position. */
  errorMessage: string | null
}

export const NOT_KNOWN_YET: LocationState = {location: null, errorMessage: null}

export const LocationContext = createContext(NOT_KNOWN_YET)

/** Where this device is. */
export const useLocation = () => useContext(LocationContext)

/** Takes whether the user is on the clock: then the position is followed behind other apps, too. */
export const FollowInBackgroundContext = createContext<(isClockedIn: boolean) => void>(() => {})
