import {type PropsWithChildren, useEffect, useRef, useState} from 'react'

import {deviceLocation} from '@/platform/location'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {FollowInBackgroundContext, LocationContext, NOT_KNOWN_YET} from './LocationContext'
import {at, watchPosition, lost} from './watchPosition'

function useLocationSubscription(isClockedIn: boolean) {
  const [state, setState] = useState(NOT_KNOWN_YET)

  // Asks only once: Android counts the way back from its question as a return to the app, which would ask again. But
  // iPhones take "Allow Once" back when the user leaves the app, so a permission that was given is asked for again.
  const hasAsked = useRef(false)
  const isInFront = useAppStateChange() !== 'background'
  useEffect(() => {
    if (!isInFront) return
    return watchPosition(setState, async () => {
      if (hasAsked.current) return false
      hasAsked.current = true
      const isAllowed = await deviceLocation.requestPermission()
      hasAsked.current = !isAllowed
      return isAllowed
    })
  }, [isInFront])

  useEffect(() => {
    if (!isClockedIn) return
    return deviceLocation.watchInBackground(
      fix => setState(at(fix)),
      reason => setState(lost(reason)),
    )
  }, [isClockedIn])

  return state
}

/** Provides the device's position to all screens inside. */
export function LocationProvider({children}: PropsWithChildren) {
  const [isClockedIn, setIsClockedIn] = useState(false)
  const location = useLocationSubscription(isClockedIn)
  return (
    <FollowInBackgroundContext.Provider value={setIsClockedIn}>
      <LocationContext.Provider value={location}>{children}</LocationContext.Provider>
    </FollowInBackgroundContext.Provider>
  )
}
