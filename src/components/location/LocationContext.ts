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

/** Returns the position of this device, or why it is unknown. */
export const useLocation = () => useContext(LocationContext)

/** Takes whether the user is clocked in. If so, the position is also followed while the app is in the background. */
export const FollowInBackgroundContext = createContext<(isClockedIn: boolean) => void>(() => {})
