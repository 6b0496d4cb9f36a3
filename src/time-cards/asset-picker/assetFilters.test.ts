import {applyLabel, assetIdsOf, sectionsOf, toggle} from './assetFilters'

const sections = sectionsOf({
  asset_type: {'aerial lift': {asset_ids: [1, 2]}, truck: null},
  branch: {Tulsa: {asset_ids: [2, 3]}},
  asset: {asset_is_msp: {asset_ids: [4]}, asset_is_tsp: {asset_ids: [5]}},
})

const choose = (...presses: string[]) =>
  presses.reduce((chosen, press) => toggle(chosen, ...(press.split('/') as [string, string])), [] as string[])

it.each([
  ['no filter selected', [], [], 'Apply filters'],
  ['a type and a branch', ['type/aerial lift', 'branches/Tulsa'], [1, 2, 3], 'Apply 2 filters'],
  ['a type selected and unselected again', ['type/aerial lift', 'type/aerial lift'], [], 'Apply filters'],
  ['all managed assets', ['managedAssets/allManagedAssets'], [4, 5], 'Apply 2 filters'],
  [
    'all managed assets except one kind',
    ['managedAssets/allManagedAssets', 'managedAssets/asset_is_tsp'],
    [4],
    'Apply 1 filter',
  ],
])('finds the assets and counts the filters: %s', (_, presses, assetIds, label) => {
  const chosen = choose(...presses)
  expect(assetIdsOf(sections, chosen)).toEqual(assetIds)
  expect(applyLabel(chosen, [])).toBe(label)
})

it('capitalizes asset types, and shows all sections before the filters are loaded', () => {
  expect(sections[0].options.map(({label}) => label)).toEqual(['Aerial Lift', 'Truck'])
  expect(sectionsOf().map(({options}) => options.length)).toEqual([0, 0, 0, 3])
})
