import type {RENTAL_STATUS_ID} from '@/api-types/ids'
import type {Rental} from '@/api-types/rentals'
import type {StoreState} from '@/store/hooks'

import {createSelector} from './functional'
import {RENTAL_STATUS} from './rentalStatus'

/** Selectors for a table of rentals in the `api` slice. At present the store has none, so they find nothing. */

type RentalsTable = {
  rentalsById: Record<string, Rental>
  onRentRequestCount?: number
  historicalRequestCount?: number
  offRentRequestCount?: number
  pendingRequestCount?: number
  reservedRequestCount?: number
  isSaving?: boolean
  lastUpdated?: unknown
}
type Props = {assetId?: number; rentalId?: number}

const EMPTY: RentalsTable = {rentalsById: {}}

const tableOf = (state: StoreState) => (state.api as {rentals?: RentalsTable}).rentals ?? EMPTY

export const {
  OPEN: OPEN_RENTAL_STATUS,
  DRAFT: DRAFT_RENTAL_STATUS,
  PENDING: PENDING_RENTAL_STATUS,
  SCHEDULED: SCHEDULED_RENTAL_STATUS,
  ON_RENT: ON_RENTAL_STATUS,
  OFF_RENT: OFF_RENTAL_STATUS,
  COMPLETED: COMPLETED_RENTAL_STATUS,
  CANCELED: CANCELLED_RENTAL_STATUS,
  BILLED: BILLED_RENTAL_STATUS,
} = RENTAL_STATUS

const GROUPS = {
  OnRent: [ON_RENTAL_STATUS],
  OffRent: [OFF_RENTAL_STATUS],
  Pending: [PENDING_RENTAL_STATUS],
  Historical: [OFF_RENTAL_STATUS, COMPLETED_RENTAL_STATUS, BILLED_RENTAL_STATUS],
  Reserved: [SCHEDULED_RENTAL_STATUS, DRAFT_RENTAL_STATUS, PENDING_RENTAL_STATUS],
} satisfies Record<string, RENTAL_STATUS_ID[]>

type Group = keyof typeof GROUPS

/** All statuses that belong to a group. */
export const ALL_USED_STATUSES = [
  ON_RENTAL_STATUS,
  OFF_RENTAL_STATUS,
  COMPLETED_RENTAL_STATUS,
  BILLED_RENTAL_STATUS,
  SCHEDULED_RENTAL_STATUS,
  DRAFT_RENTAL_STATUS,
  PENDING_RENTAL_STATUS,
]

export const RENTAL_STATUS_NAMES = {
  onRent: 'onRent',
  reserved: 'reserved',
  historical: 'historical',
  pending: 'pending',
  offRent: 'offRent',
} as const

export const selectAssetIdFromProps = (_: StoreState, {assetId}: Props) => assetId
export const selectRentalIdFromProps = (_: StoreState, {rentalId}: Props) => rentalId
export const selectRentalsById = (state: StoreState) => tableOf(state).rentalsById
export const selectRentalsIsFetching = (state: StoreState) => Boolean(tableOf(state).onRentRequestCount)
export const selectRentalsIsFetchingHistorical = (state: StoreState) =>
  Boolean(tableOf(state).historicalRequestCount)
export const selectRentalsIsFetchingOffRent = (state: StoreState) =>
  Boolean(tableOf(state).offRentRequestCount)
export const selectRentalsIsFetchingPending = (state: StoreState) =>
  Boolean(tableOf(state).pendingRequestCount)
export const selectRentalsIsFetchingReserved = (state: StoreState) =>
  Boolean(tableOf(state).reservedRequestCount)
export const selectRentalsIsSaving = (state: StoreState) => tableOf(state).isSaving
export const selectLastUpdated = (state: StoreState) => tableOf(state).lastUpdated

export const selectRentals = createSelector([selectRentalsById], byId => Object.values(byId))

export const selectRentalsByAssetId = createSelector([selectRentals], rentals =>
  Object.fromEntries(rentals.flatMap(rental => (rental.equipment_id ? [[rental.equipment_id, rental]] : []))),
)

export const selectRentalAssetIds = createSelector([selectRentals], rentals =>
  rentals.flatMap(({equipment_id}) => equipment_id || []),
)

export const selectRental = createSelector(
  [selectRentalsById, selectRentalsByAssetId, selectRentalIdFromProps, selectAssetIdFromProps],
  (byId, byAssetId, rentalId, assetId): Rental | undefined =>
    byId[rentalId ?? ''] ?? byAssetId[assetId ?? ''],
)
export const makeSelectRental = () => selectRental

type GroupSelectors = Record<`select${Group}RentalIds`, (state: StoreState) => number[]> &
  Record<`select${Group}RentalsById`, (state: StoreState) => Record<string, Rental>> &
  Record<`select${Group}Rentals`, (state: StoreState) => Rental[]>

/** For each group: `selectOnRentRentals`, `selectOnRentRentalIds`, `selectOnRentRentalsById`, and so on. */
export const rentalGroupSelectors = Object.fromEntries(
  Object.entries(GROUPS).flatMap(([group, statuses]: [string, RENTAL_STATUS_ID[]]) => {
    const select = createSelector([selectRentals], rentals =>
      rentals.filter(({rental_status}) => rental_status && statuses.includes(rental_status.rental_status_id)),
    )
    return [
      [`select${group}Rentals`, select],
      [
        `select${group}RentalIds`,
        createSelector([select], rentals => rentals.map(({rental_id}) => rental_id)),
      ],
      [
        `select${group}RentalsById`,
        createSelector([select], rentals => Object.fromEntries(rentals.map(one => [one.rental_id, one]))),
      ],
    ]
  }),
) as GroupSelectors
