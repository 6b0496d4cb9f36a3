import {CommonActions} from '@react-navigation/native'

import {FEATURES} from '@/app/navigation/features'
import {navRef} from '@/components/navRef'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {dialogs} from '@/platform/dialogs'
import type {PushNotification} from '@/platform/push.types'
import root from '@/store'
import {displayToast} from '@/store/toast'

type Values = Record<string, unknown>

const isRecord = (value: unknown): value is Values => typeof value === 'object' && value !== null

/** Whether the value is an id. Ids become parts of request addresses, so they may contain nothing but digits. */
const isId = (value: unknown) =>
  (typeof value === 'string' || typeof value === 'number') && /^\d+$/.test(String(value))

/** Returns the screen that a notification names, and the parameters for it. */
function readTarget({action, rental_id, routeName, routeParams}: Values) {
  if (action === 'view-rental') {
    const rentalId = typeof rental_id === 'number' ? String(rental_id) : rental_id
    return {screen: 'RentalDetails', params: {rentalId}}
  }
  return {screen: routeName, params: isRecord(routeParams) ? routeParams : {}}
}

/**
 * Opens the record that a pressed notification is about, above all open screens. A notification that makes no sense
 * just opens the app. The table in `features.ts` says which screens may be opened.
 */
export async function openNotification({additionalData}: PushNotification) {
  if (!isRecord(additionalData) || !KernelAuthentication.isUserAuthenticated() || !navRef.isReady()) return
  const {screen, params}: {screen: unknown; params: Values} = readTarget(additionalData)
  if (typeof screen !== 'string') return

  const feature = FEATURES.find(
    ({notifiedScreens}) => notifiedScreens && Object.hasOwn(notifiedScreens, screen),
  )
  if (!feature) return tellOfMissingScreen(params)

  const ids = feature.notifiedScreens![screen]
  if (!ids.every(id => isId(params[id]))) return
  // The record is already open. Opened again, it would lack what the user has entered there.
  const shown = navRef.getCurrentRoute() as {name: string; params?: Values} | undefined
  if (shown?.name === screen && ids.every(id => String(shown.params?.[id]) === String(params[id]))) return
  const texts = feature.notifiedTexts?.filter(name => typeof params[name] === 'string') ?? []
  const target = {screen, params: Object.fromEntries([...ids, ...texts].map(name => [name, params[name]]))}
  // Closes an open question of the current screen, which would otherwise lie above the new one.
  await dialogs.withdraw()
  // Navigates in the root, even if a navigator below it has the same route. So Back returns to what the user was doing.
  navRef.dispatch({...CommonActions.navigate(feature.route, target), target: navRef.getRootState()?.key})
}

/** Tells the user which record this version of the app can't open. The notification itself is already gone. */
function tellOfMissingScreen({workOrderId, rentalId}: Values) {
  const record = isId(workOrderId) ? `work order ${workOrderId}` : isId(rentalId) && `rental ${rentalId}`
  if (record) root.store.dispatch(displayToast(`This version of the app can't open ${record}.`, 'info'))
}
