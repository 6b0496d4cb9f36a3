import dayjs from 'dayjs'

import type {PurchaseOrder} from '@/api-types/orders'
import type {LocationRecord} from '@/api-types/people'
import type {AssetReservation} from '@/api-types/rentals'

import {slice, none} from './slice'
import type {Table} from './tables'

/** The length of one slot in the schedule of a quick rental. */
export const TIME_SLOT_DURATION = {amount: 5, unit: 'minutes'} as const

type JobLocation = Partial<Pick<LocationRecord, 'location_id' | 'nickname'>>

/** Returns the reference of an order for which the user enters none: the name of the job site, or else the time. */
export const defaultPO = (location?: JobLocation | null) =>
  `VQ-${(location?.location_id && location.nickname) || dayjs().format('MMDDYYYY-hh:mm:ss')}`

const emptyReservation = {
  assetAvailability: null as unknown,
  assetClassName: null as string | null,
  assetId: null as number | null,
  assetImageUri: null as string | null,
  assetMakeModel: null as string | null,
  companyId: null as number | null,
  endDate: null as string | null,
  location: null as JobLocation | null,
  reference: null as string | null,
  startDate: null as string | null,
  rentalRates: {
    pricePerHour: null as number | null,
    pricePerDay: null as number | null,
    pricePerWeek: null as number | null,
    pricePerMonth: null as number | null,
  },
  purchaseOrder: null as PurchaseOrder | null,
  purchaseOrderId: null as number | null,
}

type Reservation = Partial<typeof emptyReservation>

const {on, reducer} = slice({
  /** The reservation that the user is preparing. */
  reservations: {} as Reservation,
  assetSchedules: {} as Table<AssetReservation[]>,
})
export const velloqs = reducer

export const RESET_RESERVATION_ASSET = 'VELLOQS / RESET RESERVATION ASSETS'
export const resetReservationAsset = on(RESET_RESERVATION_ASSET, none, () => ({reservations: {}}))

export const SET_RESERVATION_ASSET = 'VELLOQS / SET RESERVATION ASSET'
export const setReservationAsset = on(
  SET_RESERVATION_ASSET,
  (data: Reservation) => ({data}),
  ({reservations}, {data}) => ({reservations: {...emptyReservation, ...reservations, ...data}}),
)

// A reservation has a reference or a purchase order, never both.
const noPurchaseOrder = {purchaseOrder: null, purchaseOrderId: null}

export const SET_REFERENCE = 'VELLOQS / SET REFERENCE'
export const setReference = on(
  SET_REFERENCE,
  (reference: string) => ({reference}),
  ({reservations}, {reference}) => ({reservations: {...reservations, reference, ...noPurchaseOrder}}),
)

export const SET_JOB = 'VELLOQS / SET JOB'
export const setJob = on(
  SET_JOB,
  (location: JobLocation) => ({location}),
  ({reservations}, {location}) => ({
    reservations: {...reservations, location, reference: defaultPO(location), ...noPurchaseOrder},
  }),
)

export const SET_PURCHASE_ORDER = 'VELLOQS / SET PURCHASE ORDER'
export const setPurchaseOrder = on(
  SET_PURCHASE_ORDER,
  (purchaseOrder: PurchaseOrder | null) => ({purchaseOrder}),
  ({reservations}, {purchaseOrder}) => ({
    reservations: {
      ...reservations,
      reference: '',
      purchaseOrder,
      purchaseOrderId: purchaseOrder?.purchase_order_id ?? null,
    },
  }),
)

export const SET_ASSET_SCHEDULE = 'VELLOQS / SET ASSET SCHEDULE'
export const setAssetSchedule = on(
  SET_ASSET_SCHEDULE,
  (assetId: number, schedule: AssetReservation[]) => ({assetId, schedule}),
  ({assetSchedules}, {assetId, schedule}) => ({assetSchedules: {...assetSchedules, [assetId]: schedule}}),
)
