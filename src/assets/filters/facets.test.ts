import {type FilterFacet, getItemLabel, listEntries} from './facets'

it.each<[FilterFacet, string, string | null, string]>([
  ['COMPUTED_STATUS', 'IS_BEING_HAULED', 'hauled', 'Being Hauled'],
  ['COMPUTED_STATUS', 'STOLEN', 'Reported stolen', 'Reported stolen'],
  ['COMPUTED_STATUS', 'STOLEN', null, 'STOLEN'],
  ['ASSET_TYPE_ID', '6', 'smallTool', 'Small tool'],
  ['ASSET_TYPE_ID', '7', 'Tier4_Engine, Diesel', 'Tier 4 engine diesel'],
  ['BRANCHES', '12', 'smallTown #4', 'smallTown #4'],
  ['BRANCHES', '12', null, '12'],
])('shows the %s filter value %s with the label %s as "%s"', (facet, id, label, shown) => {
  expect(getItemLabel({id, label}, facet)).toBe(shown)
})

it('lists selected values first, the others by name, and leaves out values without a name', () => {
  const labels = ['Wichita', 'Tulsa', null, 'Omaha', 'Boise', '']
  const entries = labels.map((label, index) => ({id: `${index}`, label, count: 0, isSelected: false}))
  const found = (search: string) => listEntries(entries, search, ['0', '3']).map(({label}) => label)
  expect(found('')).toEqual(['Omaha', 'Wichita', 'Boise', 'Tulsa'])
  expect(found('IS')).toEqual(['Boise'])
})
