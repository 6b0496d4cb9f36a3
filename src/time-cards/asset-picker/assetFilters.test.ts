import {applyLabel, assetIdsOf, sectionsOf, toggle} from './assetFilters'

const sections = sectionsOf({
  asset_type: {'aerial lift': {asset_ids: [1, 2]}, truck: null},
  branch: {Tulsa: {asset_ids: [2, 3]}},
  asset: {asset_is_msp: {asset_ids: [4]}, asset_is_tsp: {asset_ids: [5]}},
})

const choose = (...presses: string[]) =>
  presses.reduce((chosen, press) => toggle(chosen, ...(press.split('/') as [string, string])), [] as string[])

it.each([
  ['nothing', [], [], 'Apply filters'],
  ['a type and a branch', ['type/aerial lift', 'branches/Tulsa'], [1, 2, 3], 'Apply 2 filters'],
  ['one that is taken back', ['type/aerial lift', 'type/aerial lift'], [], 'Apply filters'],
  ['all managed ones', ['managedAssets/allManagedAssets'], [4, 5], 'Apply 2 filters'],
  [
    'all managed ones but the second kind',
    ['managedAssets/allManagedAssets', 'managedAssets/asset_is_tsp'],
    [4],
    'Apply 1 filter',
  ],
])('%s', (_, presses, assetIds, label) => {
  const chosen = choose(...presses)
  expect(assetIdsOf(sections, chosen)).toEqual(assetIds)
  expect(applyLabel(chosen, [])).toBe(label)
})

it('writes types with capitals, and has its sections before anything is known', () => {
  expect(sections[0].options.map(({label}) => label)).toEqual(['Aerial Lift', 'Truck'])
  expect(sectionsOf().map(({options}) => options.length)).toEqual([0, 0, 0, 3])
})
