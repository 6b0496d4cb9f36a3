import type {StoreState} from '@/store/hooks'

import {assetFilterEntrySelectors, assetFilterSelectors, selectAllAssetIds} from './assetFilterSelectors'
import {rentalGroupSelectors, selectRental} from './rentalSelectors'

const filters = {
  asset: {asset_has_msp: {asset_ids: [5], count: 1}},
  asset_type: {
    Cranes: {asset_ids: [5, 7], count: 9, count_assets: 2},
    Trucks: {asset_ids: [7, 9]},
    Trailers: {asset_ids: null},
  },
}
const rental = (rental_id: number, rental_status_id?: number, equipment_id?: number) => ({
  rental_id,
  equipment_id,
  rental_status: rental_status_id && {rental_status_id},
})
const rentalsById = {2: rental(2, 6, 9), 3: rental(3, 3), 4: rental(4, 8, 11), 5: rental(5)}

const stateWith = (api: object) => ({api: {assetFilters: {filters: {}}, ...api}}) as unknown as StoreState
const state = stateWith({assetFilters: {filters}, rentals: {rentalsById}})

it('returns the same empty list each time while nothing is loaded', () => {
  const {selectAssetFiltersAssetHasMspAssetIds: select, selectAssetFiltersHardDownCount} =
    assetFilterSelectors
  expect(select(stateWith({}))).toEqual([])
  expect(select(stateWith({}))).toBe(select(stateWith({})))
  expect(selectAssetFiltersHardDownCount(stateWith({}))).toBe(0)
  expect(selectAllAssetIds(stateWith({}))).toEqual([])
})

it('lists each asset of the filters and the rentals only once', () => {
  expect(selectAllAssetIds(state)).toEqual([5, 7, 9, 11])
  expect(selectAllAssetIds(state)).toBe(selectAllAssetIds(state))
  expect(assetFilterEntrySelectors.makeSelectAssetFiltersAssetTypeCategoryCount('Cranes')(state)).toBe(2)
})

it('groups rentals by status, and can list a rental in two groups', () => {
  const {selectOffRentRentalIds, selectHistoricalRentalIds, selectPendingRentalIds, selectReservedRentals} =
    rentalGroupSelectors
  expect(selectOffRentRentalIds(state)).toEqual([2])
  expect(selectHistoricalRentalIds(state)).toEqual([2])
  expect(selectPendingRentalIds(state)).toEqual([3])
  expect(selectReservedRentals(state)).toEqual([rentalsById[3]])
})

it('finds a rental by its id, or by its asset if the id is unknown', () => {
  expect(selectRental(state, {rentalId: 2, assetId: 11})).toBe(rentalsById[2])
  expect(selectRental(state, {rentalId: 99, assetId: 11})).toBe(rentalsById[4])
})
