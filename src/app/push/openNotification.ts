import {navRef} from '@/components/navRef'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import type {PushNotification} from '@/platform/push.types'

/** The screens of a work order. A notification may open no other. */
const WORK_ORDER_SCREENS = [
  'WorkOrderDetailsRedesign',
  'InspectionComplete',
  'WorkOrderKnowledgeBase',
  'WorkOrderDetailsAssetMap',
  'WorkOrderEditDescription',
  'WorkOrderTransactionView',
  'SimilarIssues',
  'WorkOrderTransactionAddPart',
  'WorkOrderTransactionAddProviderPart',
  'WorkOrderPartList',
]

type Params = Record<string, unknown>

const isRecord = (value: unknown): value is Params => typeof value === 'object' && value !== null

/** Ids become parts of addresses: nothing but digits may get there. */
const isId = (value: unknown): value is string | number =>
  (typeof value === 'string' || typeof value === 'number') && /^\d+$/.test(String(value))

const areParams = (params: Params) =>
  Object.entries(params).every(([name, value]) =>
    name.endsWith('Id') ? isId(value) : ['string', 'number', 'boolean'].includes(typeof value),
  )

/** Shows the rental or work order that a pressed notification is about. One that makes no sense just opens the app. */
export function openNotification({additionalData}: PushNotification) {
  if (!isRecord(additionalData) || !KernelAuthentication.isUserAuthenticated() || !navRef.isReady()) return
  const {action, rental_id, routeName, routeParams} = additionalData

  if (action === 'view-rental') {
    if (!isId(rental_id)) return
    // With "initial" off the list of rentals lies below, so that there is a way back.
    const rental = {screen: 'RentalDetails', params: {rentalId: String(rental_id)}, initial: false}
    navRef.navigate('DrawerStack', {screen: 'RentalsStack', params: rental}, {pop: true})
    return
  }

  const params = routeParams ?? {}
  if (!WORK_ORDER_SCREENS.includes(routeName as string) || !isRecord(params) || !areParams(params)) return
  if (routeName === 'WorkOrderDetailsRedesign' && !params.workOrderId) return
  navRef.navigate('WorkOrderDetailsStack', {screen: routeName, params})
}
