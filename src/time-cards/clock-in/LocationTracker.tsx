import {useContext, useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react'

import {FollowInBackgroundContext, useLocation} from '@/components/location/LocationContext'
import {useAuth} from '@/identity/useAuth'
import {useAppSelector} from '@/store/hooks'

import {isOn, isUserClockedIn} from '../clockState'
import {useLocationBreadCrumb} from '../queries/locationBreadcrumb'
import {API_CALL_GATE, getHeldState, requestUserStatus} from '../queries/userStatus'
import {timeCardsQueryClient} from '../queryClient'
import {getAuthInfo} from '../requests'

/** Returns the clock state that the time cards and the work orders last saw. Both may be out of date. */
function useClocksOnDevice() {
  const ofTimeCards = useSyncExternalStore(
    onChange => timeCardsQueryClient.getQueryCache().subscribe(onChange),
    getHeldState,
  )
  const ofWorkOrders = useAppSelector(({workOrders}) => {
    const {status} = workOrders.timeTrackingStatus
    return typeof status === 'string' ? status : status?.time_tracking_state
  })
  return {ofTimeCards, ofWorkOrders}
}

// A little shorter than the interval, because timers are not exact.
const DUE_AFTER_MS = API_CALL_GATE - 1_000

function BreadcrumbTrail() {
  const {location} = useLocation()
  const followInBackground = useContext(FollowInBackgroundContext)
  const {mutate: leaveBreadcrumb} = useLocationBreadCrumb()
  const {ofTimeCards, ofWorkOrders} = useClocksOnDevice()
  const lastStepAt = useRef(0)

  const step = useEffectEvent(async () => {
    lastStepAt.current = Date.now()
    try {
      const {userId} = await getAuthInfo()
      const isClockedIn = isUserClockedIn(await requestUserStatus())
      // Another user may have signed in before the answer arrived.
      if ((await getAuthInfo()).userId !== userId) return
      followInBackground(isClockedIn)
      if (isClockedIn && location) leaveBreadcrumb({currentLocation: location.coords})
    } catch {
      // It is unknown whether the user is clocked in. The next step asks again.
    }
  })

  const stepIfDue = useEffectEvent(() => {
    if (Date.now() - lastStepAt.current >= DUE_AFTER_MS) void step()
  })

  useEffect(() => {
    // Doesn't wait for the server: once the app is in the background, it can't start to follow the position.
    if (isOn(ofTimeCards) || isOn(ofWorkOrders)) followInBackground(true)
    void step()
    const timer = setInterval(() => stepIfDue(), API_CALL_GATE)
    return () => clearInterval(timer)
  }, [followInBackground, ofTimeCards, ofWorkOrders])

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
