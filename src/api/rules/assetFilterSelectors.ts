import type {AssetFacet} from '@/store/apiAssetFilters'
import type {StoreState} from '@/store/hooks'

import {
  createSafePropertyGetter,
  createSelector,
  dedupeArray,
  flattenArray,
  nonEmpty,
  pipe,
} from './functional'
import {selectRentalAssetIds} from './rentalSelectors'

/**
 * Selectors for the filters of the asset search: which assets match a filter, and how many. At present nothing loads
 * them.
 */

const CATEGORIES = {
  AssetStatus: 'asset_status',
  Attributes: 'attributes',
  TrackerHealth: 'tracker_health',
  AssetHealth: 'asset_health',
  Rental: 'rental',
  Asset: 'asset',
  AssetType: 'asset_type',
  Group: 'group',
  Branch: 'branch',
} as const

const FACETS = {
  BeingHauled: ['asset_status', 'being_hauled'],
  Driving: ['asset_status', 'driving'],
  Idling: ['asset_status', 'idling'],
  Off: ['asset_status', 'off'],
  Running: ['asset_status', 'running'],
  OutOfLock: ['asset_status', 'out_of_lock'],
  Bluetooth: ['attributes', 'bluetooth'],
  Camera: ['attributes', 'camera'],
  Keypad: ['attributes', 'keypad'],
  DeviceUnplugged: ['tracker_health', 'device_unplugged'],
  NoTracker: ['tracker_health', 'no_tracker'],
  FaultCode: ['asset_health', 'fault_code'],
  OpenWorkOrder: ['asset_health', 'open_work_orders'],
  OpenInspections: ['asset_health', 'open_inspections'],
  ServiceDue: ['asset_health', 'service_due'],
  HardDown: ['asset_health', 'hard_down'],
  SoftDown: ['asset_health', 'soft_down'],
  ReadyForPickup: ['rental', 'ready_for_pickup'],
  Reserved: ['rental', 'reserved'],
  CyclesInNext7Days: ['rental', 'cycles_in_next_7_days'],
  OnRent: ['rental', 'on_rent'],
  BeingRented: ['asset', 'being_rented'],
  AssetHasMsp: ['asset', 'asset_has_msp'],
  AssetIsMsp: ['asset', 'asset_is_msp'],
  AssetHasTsp: ['asset', 'asset_has_tsp'],
  AssetIsTsp: ['asset', 'asset_is_tsp'],
} as const

type Category = Record<string, AssetFacet> | undefined
type Select<Value> = (state: StoreState) => Value

const NO_IDS: number[] = []

export const getAssetIds = (facet?: AssetFacet) => createSafePropertyGetter('asset_ids')(facet) || NO_IDS
export const getCount = (facet?: AssetFacet) => createSafePropertyGetter('count')(facet) || 0
/** The number of assets of one asset type, group or branch. It is in a field of its own. */
export const getCountAssets = (entry?: AssetFacet) => createSafePropertyGetter('count_assets')(entry) || 0

export const selectAssetFilters = (state: StoreState) => state.api.assetFilters
export const selectAssetFiltersFilters = (state: StoreState) => selectAssetFilters(state).filters
export const selectAssetFiltersIsFetching = (state: StoreState) => selectAssetFilters(state).isFetching

type FilterSelectors = Record<`selectAssetFilters${keyof typeof CATEGORIES}`, Select<Category>> &
  Record<`selectAssetFilters${keyof typeof FACETS}`, Select<AssetFacet | undefined>> &
  Record<`selectAssetFilters${keyof typeof FACETS}AssetIds`, Select<number[]>> &
  Record<`selectAssetFilters${keyof typeof FACETS}Count`, Select<number>>

const selectCategory =
  (name: string): Select<Category> =>
  state =>
    selectAssetFiltersFilters(state)?.[name]

/**
 * For each category, a selector such as `selectAssetFiltersAssetHealth`. For each facet, three selectors such as
 * `selectAssetFiltersHardDown`, `selectAssetFiltersHardDownAssetIds` and `selectAssetFiltersHardDownCount`. They return
 * the stored objects themselves, so no screen is drawn again while the store is unchanged.
 */
export const assetFilterSelectors = Object.fromEntries([
  ...Object.entries(CATEGORIES).map(([name, category]) => [
    `selectAssetFilters${name}`,
    selectCategory(category),
  ]),
  ...Object.entries(FACETS).flatMap(([name, [category, facet]]) => {
    const select = (state: StoreState) => selectCategory(category)(state)?.[facet]
    return [
      [`selectAssetFilters${name}`, select],
      [`selectAssetFilters${name}AssetIds`, (state: StoreState) => getAssetIds(select(state))],
      [`selectAssetFilters${name}Count`, (state: StoreState) => getCount(select(state))],
    ]
  }),
]) as FilterSelectors

type Map = 'AssetType' | 'Group' | 'Branch'
type EntrySelectors = Record<
  `makeSelectAssetFilters${Map}`,
  (key: string) => Select<AssetFacet | undefined>
> &
  Record<`makeSelectAssetFilters${Map}CategoryAssetIds`, (key: string) => Select<number[]>> &
  Record<`makeSelectAssetFilters${Map}CategoryCount`, (key: string) => Select<number>>

/** Selectors for asset types, groups and branches by their names, such as `makeSelectAssetFiltersBranch('North')`. */
export const assetFilterEntrySelectors = Object.fromEntries(
  (['AssetType', 'Group', 'Branch'] as const).flatMap(name => {
    const make = (key: string) => (state: StoreState) => selectCategory(CATEGORIES[name])(state)?.[key]
    return [
      [`makeSelectAssetFilters${name}`, make],
      [
        `makeSelectAssetFilters${name}CategoryAssetIds`,
        (key: string) => (state: StoreState) => getAssetIds(make(key)(state)),
      ],
      [
        `makeSelectAssetFilters${name}CategoryCount`,
        (key: string) => (state: StoreState) => getCountAssets(make(key)(state)),
      ],
    ]
  }),
) as EntrySelectors

export const selectAssetFiltersAssetTypeAssetIds = createSelector(
  [assetFilterSelectors.selectAssetFiltersAssetType],
  types => Object.values(types ?? {}).map(getAssetIds),
)

/** The ids of all assets that belong to an asset type or a rental, without repetitions. */
export const selectAllAssetIds = createSelector(
  [selectAssetFiltersAssetTypeAssetIds, selectRentalAssetIds],
  (ofTypes, ofRentals): number[] =>
    pipe([...ofTypes, ofRentals], (lists: number[][]) => lists.filter(nonEmpty), flattenArray, dedupeArray),
)
