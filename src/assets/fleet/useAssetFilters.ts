import type {SKFiltersSet} from './records'
import {FIRST_PAGE, useAssetSearch} from './searchState'

const isSame = (a: SKFiltersSet, b: SKFiltersSet) => a.identifier === b.identifier && a.value === b.value

/** The search of the screen: what it shows, and what the user can do with it. */
export function useAssetFilters() {
  const {search, variables, take} = useAssetSearch()
  const {query, filters} = search

  const applyFilters = () => take('run')
  const handleSearchChange = (text: string) => {
    take(current => ({...current, query: text, page: FIRST_PAGE}))
    applyFilters()
  }

  return {
    variables,
    query,
    activeFilters: filters,
    /** Facets with a selection, not selected values. */
    selectedFilterCount: new Set(filters.map(({identifier}) => identifier)).size,
    handleSearchChange,
    applyFilters,
    clearFilters: () => {
      take(current => ({...current, filters: []}))
      handleSearchChange('')
    },
    isFilterSelected: (filter: SKFiltersSet) => filters.some(selected => isSame(selected, filter)),
    toggleFilter: ({identifier, value}: SKFiltersSet) =>
      take(current => {
        const filter = {identifier, value}
        const others = current.filters.filter(selected => !isSame(selected, filter))
        const isSelected = others.length < current.filters.length
        return {...current, filters: isSelected ? others : [...others, filter]}
      }),
  }
}
