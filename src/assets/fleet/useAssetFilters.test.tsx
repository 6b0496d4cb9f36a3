import {act, renderHook} from '@testing-library/react-native'

import {getItem, setItem, STORAGE_KEYS} from '@/config/deviceStore'

import {AssetSearchProvider, readStoredFilters} from './searchState'
import {useAssetFilters} from './useAssetFilters'

const idling = {identifier: 'COMPUTED_STATUS', value: 'IDLING'}
const running = {identifier: 'COMPUTED_STATUS', value: 'RUNNING'}
const tulsa = {identifier: 'BRANCHES', value: '1'}

async function open() {
  const initial = await readStoredFilters()
  const {result} = renderHook(useAssetFilters, {
    wrapper: ({children}) => <AssetSearchProvider initial={initial}>{children}</AssetSearchProvider>,
  })
  return {
    filters: () => result.current,
    /** Does everything in one tap, without rendering in between. */
    tap: (press: (filters: ReturnType<typeof useAssetFilters>) => void) => act(() => press(result.current)),
  }
}

beforeEach(() => setItem(STORAGE_KEYS.ASSET_FILTERS_STATE, '{}'))

it('applies a filter that was toggled in the same tap', async () => {
  const {filters, tap} = await open()
  tap(({toggleFilter, applyFilters}) => {
    toggleFilter(idling)
    applyFilters()
  })
  expect(filters().variables.filters).toEqual([idling])
  tap(({toggleFilter}) => [running, tulsa, idling, idling].forEach(toggleFilter))
  expect(filters()).toMatchObject({
    selectedFilterCount: 2,
    activeFilters: [running, tulsa, idling],
    variables: {filters: [idling]},
  })
  expect([idling, {...idling, value: 'OFF'}].map(filters().isFilterSelected)).toEqual([true, false])
})

it('searches by text only from two characters on', async () => {
  const {filters, tap} = await open()
  const asked = [filters().variables]
  for (const text of ['d', 'di', 'd', '']) {
    tap(({handleSearchChange}) => handleSearchChange(text))
    expect(filters().query).toBe(text)
    asked.push(filters().variables)
  }
  expect(asked.map(({query}) => query)).toEqual(['', '', 'di', '', ''])
  // The search is still the same object, so no new request is sent.
  expect(asked[1]).toBe(asked[0])
  expect(asked[4]).toBe(asked[3])
})

it('restores the filters after a restart, but not the search text', async () => {
  const {filters, tap} = await open()
  tap(({toggleFilter, handleSearchChange}) => {
    toggleFilter(tulsa)
    handleSearchChange('digger')
  })
  const next = await open()
  expect(next.filters()).toMatchObject({query: '', variables: {query: '', filters: [tulsa]}})

  tap(({clearFilters}) => clearFilters())
  expect(filters().variables).toEqual({query: '', filters: [], page: {from: 0, size: 10}})
})

const KEPT = `{"filters":[${JSON.stringify(tulsa)}],"page":{"from":0,"size":10}}`

it.each([
  [KEPT, [tulsa]],
  [`{"userId":5,"value":${KEPT}}`, [tulsa]],
  ['{"filters": [', []],
  ['{"filters":null}', []],
])('opens with the stored filters, even if they are old or damaged: %s', async (text, expected) => {
  await setItem(STORAGE_KEYS.ASSET_FILTERS_STATE, text)
  const {filters, tap} = await open()
  expect(filters().activeFilters).toEqual(expected)
  tap(({toggleFilter, applyFilters}) => {
    if (expected.length === 0) toggleFilter(tulsa)
    applyFilters()
  })
  expect(await getItem(STORAGE_KEYS.ASSET_FILTERS_STATE)).toBe(KEPT)
})
