import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {createMapLink} from '@/utils/mapLinks'

import {assetGroupFilter, getFilteredAssetIds, managedAssetFilter, searchQueryFilter} from './assetFilters'
import {
  getAddress,
  getAssetGoogleMapURL,
  getAssetRunningStatus,
  getMakeModel,
  setDistanceFromLocation,
  sortAssetsByTypeAndCustomName,
} from './assetHelpers'
import {getDistanceInMiles} from './distances'

const NOW = '2026-03-02T18:00:00Z'
beforeEach(() => jest.useFakeTimers({now: new Date(NOW)}))
afterEach(() => jest.useRealTimers())

const withStatus = (status: Partial<AssetStatusRecord>, asset: Partial<AssetRecord> = {}) => ({
  ...asset,
  asset_status: status as AssetStatusRecord,
})

it.each([
  [
    'parked at its last contact',
    {last_checkin_timestamp: NOW, last_engine_off_timestamp: '2026-03-02T18:00:00+00:00'},
    ['Last Contact'],
  ],
  [
    'parked before its last contact',
    {last_checkin_timestamp: NOW, last_engine_off_timestamp: '2026-03-01T18:00:00Z'},
    ['Last Contact', 'Last Parked'],
  ],
  [
    'running now',
    {engine_active: true, last_engine_on_timestamp: '2026-03-02T16:00:00Z'},
    ['Running Time', 'Last Contact'],
  ],
])('shows when an asset was last in contact, parked or running: %s', (_, status, headers) => {
  expect(getAssetRunningStatus(withStatus(status)).map(({header}) => header)).toEqual(headers)
})

it('shows how long ago an asset was hauled, or "--" if unknown', () => {
  const hauled = {is_being_hauled: true, last_trip_end_timestamp: '2026-03-02T15:00:00Z'}
  const machine = {asset_type_id: 1}
  expect(getAssetRunningStatus(withStatus(hauled, machine))).toEqual([
    {header: 'Last Hauled', value: '3 hours ago'},
  ])
  expect(getAssetRunningStatus(withStatus({is_being_hauled: true}, machine))[0].value).toBe('--')
})

it.each<[string, Partial<AssetRecord>, string]>([
  ['its make and model', {make: {equipment_make_id: 3, name: 'Kubota'}, model: 'SVL75'}, 'Kubota SVL75'],
  [
    'its make and model from the catalogue, if it has one',
    {
      equipment_model: {
        equipment_model_id: 1,
        name: 'SVL75',
        equipment_make: {equipment_make_id: 3, name: 'Kubota'},
      },
      model: 'other',
    },
    'Kubota SVL75',
  ],
  [
    'its model alone if the make is "Other"',
    {make: {equipment_make_id: 1, name: 'Other'}, model: 'Home-built trailer'},
    'Home-built trailer',
  ],
  ['its name if it has no model', {make: {equipment_make_id: 3, name: 'Kubota'}, name: 'Loader'}, 'Loader'],
  ['an empty text if nothing is known', {name: null}, ''],
])('describes an asset by %s', (_, asset, text) => {
  expect(getMakeModel(asset)).toBe(text)
})

it('sorts assets by type, then by name, and lists each one only once', () => {
  const sorted = sortAssetsByTypeAndCustomName<Partial<AssetRecord>>([
    {asset_id: 1, asset_type_id: 1, custom_name: 'B'},
    {asset_id: 2, asset_type_id: 1},
    {asset_id: 3, asset_type_id: 1, custom_name: 'A'},
    {asset_id: 4, asset_type_id: 6, custom_name: 'Z'},
    {asset_id: 1, asset_type_id: 2, custom_name: 'B'},
    {asset_id: 5, custom_name: 'untyped'},
  ])
  expect(sorted.map(({asset_id}) => asset_id)).toEqual([5, 4, 1, 3, 2])
  expect(sorted[2].asset_type_id).toBe(2)
})

it.each([
  ['"Driving" for a moving vehicle', {asset_type_id: 2}, {engine_active: true, speed: 30}, 'Driving'],
  [
    'the address of a moving machine',
    {asset_type_id: 1},
    {engine_active: true, speed: 3},
    '1 Main St, Tulsa, OK',
  ],
  ['"Being Hauled" for an asset on a trailer', {asset_type_id: 1}, {is_being_hauled: true}, 'Being Hauled'],
])('shows %s', (_, asset, status, text) => {
  const place = {
    street: '1 Main St',
    city: 'Tulsa',
    state: {state_id: 1, name: 'Oklahoma', abbreviation: 'OK'},
  }
  expect(getAddress(asset, {...place, ...status})).toBe(text)
})

it('calculates distances, but none for a tracker without a GPS position', () => {
  const [tulsa, wichita] = [
    {latitude: 36.154, longitude: -95.9928},
    {latitude: 37.6872, longitude: -97.3301},
  ]
  expect(getDistanceInMiles(tulsa, wichita)).toBeCloseTo(129, 0)
  expect(getDistanceInMiles(tulsa, {latitude: 0, longitude: 0})).toBeUndefined()
  const asset = withStatus({location: tulsa})
  expect(setDistanceFromLocation(wichita, asset).distance_from_location.label).toMatch(/^129\.\d\d miles$/)
  expect(setDistanceFromLocation({latitude: 0, longitude: -95}, asset).distance_from_location).toEqual({
    distance: null,
    label: '',
  })
})

const place = {latitude: 39.78, longitude: -89.65}
it.each([
  [
    'an address',
    createMapLink({address: '12 Main St\nSpringfield, IL', ...place}),
    'www.google.com/maps/search/?api=1&query=12%20Main%20St%0ASpringfield%2C%20IL&z=15',
  ],
  ['coordinates', createMapLink(place), 'www.google.com/maps/search/?api=1&query=39.78,-89.65&z=15'],
  [
    'an asset',
    getAssetGoogleMapURL({location: place}),
    'www.google.com/maps/search/?api=1&query=39.78,-89.65',
  ],
  [
    'Apple Maps',
    createMapLink({...place, provider: 'apple', zoomLevel: 9}),
    'maps.apple.com/?sll=39.78,-89.65&z=9',
  ],
])('creates a map link for %s', (_, link, address) => {
  expect(link).toBe(`https://${address}`)
})

it('ignores a position without a latitude', () => {
  const half = {latitude: null as never, longitude: -89.65}
  expect(getAssetGoogleMapURL({location: half})).toBeUndefined()
  expect(getAssetGoogleMapURL({asset_status: {asset_id: 1, location: half}, location: place})).toContain(
    '39.78,-89.65',
  )
})

it('filters assets by group, manager and text', () => {
  const grouped = {organizations_assets: [{organization_id: 4}]}
  expect(assetGroupFilter({tracker_id: 1, ...grouped}, {4: true})).toBe(true)
  expect(assetGroupFilter({tracker_id: 1, ...grouped}, {[-2]: true})).toBe(false)
  expect(assetGroupFilter(grouped, {[-2]: true})).toBe(true)
  expect(assetGroupFilter({}, {4: true})).toBe(false)
  expect(assetGroupFilter({}, {[-1]: true})).toBe(true)

  const lists = {asset: {asset_has_msp: {asset_ids: [1]}, asset_has_tsp: {asset_ids: [2]}}}
  expect([1, 2, 3].filter(asset_id => managedAssetFilter({asset_id}, {MSP: true}, lists))).toEqual([1, 3])

  const loader = {make: {equipment_make_id: 3, name: 'Kubota'}, model: 'SVL75'}
  expect(['', 'kubota svl', 'digger'].filter(text => searchQueryFilter(loader, text))).toEqual([
    '',
    'kubota svl',
  ])
})

it('combines the filters for branch, group and asset type', () => {
  const facets = {
    branch: {Tulsa: {asset_ids: [1, 2]}, Boise: {asset_ids: [3]}, 'A partner': {asset_ids: [4, 5]}},
    group: {Crew: {asset_ids: [1, 3, 4, 5]}},
    asset_type: {vehicle: {asset_ids: [1, 2, 3, 4]}, trailer: {asset_ids: [5]}},
  }
  const branches = [
    {id: 7, name: 'Tulsa'},
    {id: 8, name: 'Boise'},
  ]
  const groups = [{organization_id: 2, name: 'Crew'}]
  const choice = {activeBranches: ['7'], typeFilters: {showVehicles: true, showRentals: true}}
  expect(getFilteredAssetIds(facets, choice, branches, groups, [9]).sort()).toEqual([1, 4, 9])
  expect(getFilteredAssetIds({}, choice, branches, groups, [9])).toEqual([9])
})
