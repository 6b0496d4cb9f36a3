import type {SKFiltersSet} from './records'
import {FIRST_PAGE, useAssetSearch} from './searchState'

const isSame = (a: SKFiltersSet, b: SKFiltersSet) => a.identifier === b.identifier && a.value === b.value

/** The screen's search, with the functions that change it. */
export function useAssetFilters() {
  const {search, variables, updateSearch} = useAssetSearch()
  const {query, filters} = search

  const applyFilters = () => updateSearch('run')
  const handleSearchChange = (text: string) => {
    updateSearch(current => ({...current, query: text, page: FIRST_PAGE}))
    applyFilters()
  }

  return {
    variables,
    query,
    activeFilters: filters,
    /** How many filters have chosen values. Several values of one filter count once. */
    selectedFilterCount: new Set(filters.map(({identifier}) => identifier)).size,
    handleSearchChange,
    applyFilters,
    clearFilters: () => {
      updateSearch(current => ({...current, filters: []}))
      handleSearchChange('')
    },
    isFilterSelected: (filter: SKFiltersSet) => filters.some(selected => isSame(selected, filter)),
    toggleFilter: ({identifier, value}: SKFiltersSet) =>
      updateSearch(current => {
        const filter = {identifier, value}
        const others = current.filters.filter(selected => !isSame(selected, filter))
        const isSelected = others.length < current.filters.length
        return {...current, filters: isSelected ? others : [...others, filter]}
      }),
  }
}
