import {useContext, useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react'

import {FollowInBackgroundContext, useLocation} from '@/components/location/LocationContext'
import {useAuth} from '@/identity/useAuth'
import {useAppSelector} from '@/store/hooks'

import {isOn, isUserClockedIn} from '../clockState'
import {useLocationBreadCrumb} from '../queries/locationBreadcrumb'
import {API_CALL_GATE, getHeldState, requestUserStatus} from '../queries/userStatus'
import {timeCardsQueryClient} from '../queryClient'
import {getAuthInfo} from '../requests'

/** The clock as the time cards and the work orders on this device last saw it. Each may be out of date. */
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

// Timers are not that exact.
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
      // That answer may be about someone who is no longer here.
      if ((await getAuthInfo()).userId !== userId) return
      followInBackground(isClockedIn)
      if (isClockedIn && location) leaveBreadcrumb({currentLocation: location.coords})
    } catch {
      // Nobody knows now whether the user is at work. The next step asks again.
    }
  })

  const stepIfDue = useEffectEvent(() => {
    if (Date.now() - lastStepAt.current >= DUE_AFTER_MS) void step()
  })

  useEffect(() => {
    // The server's word may come too late: nothing can be started once the phone is in a pocket.
    if (isOn(ofTimeCards) || isOn(ofWorkOrders)) followInBackground(true)
    void step()
    const timer = setInterval(() => stepIfDue(), API_CALL_GATE)
    return () => clearInterval(timer)
  }, [followInBackground, ofTimeCards, ofWorkOrders])

  // Android stops the timers of an app behind others, and goes on sending it fixes.
  useEffect(() => stepIfDue(), [location])

  useEffect(() => () => followInBackground(false), [followInBackground])
  return null
}

/** Tells the time-tracking service every two minutes where the user is, while they are clocked in. */
export function LocationTracker() {
  const {isAuthenticated, user} = useAuth()
  // Whoever looks through a user's eyes is somewhere else.
  return isAuthenticated && user && !user._spoofed ? <BreadcrumbTrail key={user.user_id} /> : null
}
