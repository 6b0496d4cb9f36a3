import {useContext, useEffect, useEffectEvent, useRef} from 'react'

import {loadClock} from '@/api/thunks/clock'
import {FollowInBackgroundContext, useLocation} from '@/components/location/LocationContext'
import {useAuth} from '@/identity/useAuth'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {isOn} from '../clockState'
import {useLocationBreadCrumb} from '../queries/locationBreadcrumb'
import {API_CALL_GATE} from '../queries/userStatus'

// A little shorter than the interval, because timers are not exact.
const DUE_AFTER_MS = API_CALL_GATE - 1_000

function BreadcrumbTrail() {
  const dispatch = useAppDispatch()
  const {location} = useLocation()
  const followInBackground = useContext(FollowInBackgroundContext)
  const {mutate: leaveBreadcrumb} = useLocationBreadCrumb()
  const isClockedIn = useAppSelector(({workOrders}) =>
    isOn(workOrders.timeTrackingStatus.status?.time_tracking_state),
  )
  const lastStepAt = useRef(0)

  const step = useEffectEvent(async () => {
    lastStepAt.current = Date.now()
    try {
      // The user may have been clocked out on another device. If they have been clocked in, the store now tells it, and
      // the effect below takes the first step.
      const {status} = await dispatch(loadClock({isWorkNeeded: false}))
      const isStillClockedIn = isClockedIn && isOn(status?.time_tracking_state)
      if (isStillClockedIn && location) leaveBreadcrumb({currentLocation: location.coords})
    } catch {
      // It is unknown whether the user is clocked in. The next step asks again.
    }
  })

  const stepIfDue = useEffectEvent(() => {
    if (Date.now() - lastStepAt.current >= DUE_AFTER_MS) void step()
  })

  useEffect(() => {
    // Doesn't wait for the server: once the app is in the background, it can't start to follow the position.
    followInBackground(isClockedIn)
    void step()
    const timer = setInterval(() => stepIfDue(), API_CALL_GATE)
    return () => clearInterval(timer)
  }, [followInBackground, isClockedIn])

  // Android stops the timers of an app in the background, but still sends it positions.
  useEffect(() => stepIfDue(), [location])

  useEffect(() => () => followInBackground(false), [followInBackground])
  return null
}

/** Tells the time-tracking service every two minutes where the user is, while they are clocked in. */
export function LocationTracker() {
  const {isAuthenticated, user} = useAuth()
  // In a mimicry session, this device is not where the user is.
  return isAuthenticated && user && !user._spoofed ? <BreadcrumbTrail key={user.user_id} /> : null
}
