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

/** Ids become parts of addresses: nothing but digits may get there. */
const isId = (value: unknown) =>
  (typeof value === 'string' || typeof value === 'number') && /^\d+$/.test(String(value))

/** The screen that a notification names, and what it says for it. */
function readTarget({action, rental_id, routeName, routeParams}: Values) {
  if (action === 'view-rental') {
    const rentalId = typeof rental_id === 'number' ? String(rental_id) : rental_id
    return {screen: 'RentalDetails', params: {rentalId}}
  }
  return {screen: routeName, params: isRecord(routeParams) ? routeParams : {}}
}

/**
 * Shows the record that a pressed notification is about, above all that is open. One that makes no sense just opens
 * the app. What may be opened stands in the table of features.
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
  // Opened once more, it would lack what its user has begun there.
  const shown = navRef.getCurrentRoute() as {name: string; params?: Values} | undefined
  if (shown?.name === screen && ids.every(id => String(shown.params?.[id]) === String(params[id]))) return
  const texts = feature.notifiedTexts?.filter(name => typeof params[name] === 'string') ?? []
  const target = {screen, params: Object.fromEntries([...ids, ...texts].map(name => [name, params[name]]))}
  // What the screen below has asked would lie above the new one.
  await dialogs.withdraw()
  // To the root, whatever has such a route on the way there: so the way back leads to what the user was doing.
  navRef.dispatch({...CommonActions.navigate(feature.route, target), target: navRef.getRootState()?.key})
}

/** A newer platform tells of more than this app can show. The notification is gone, so the user gets the number here. */
function tellOfMissingScreen({workOrderId, rentalId}: Values) {
  const record = isId(workOrderId) ? `work order ${workOrderId}` : isId(rentalId) && `rental ${rentalId}`
  if (record) root.store.dispatch(displayToast(`This version of the app can't open ${record}.`, 'info'))
}
