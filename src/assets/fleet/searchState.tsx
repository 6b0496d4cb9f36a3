import {createContext, use, useEffect, useReducer, type PropsWithChildren} from 'react'

import {getValue, setValue, STORAGE_KEYS} from '@/config/deviceStore'

import type {SearchVariables, SKPageInput} from './records'

type SearchState = Required<Pick<SearchVariables, 'query' | 'filters' | 'page'>> &
  Pick<SearchVariables, 'sortBy'>

type Searches = {
  /** What the user sees and changes. */
  search: SearchState
  /** What the queries ask for: the search as it was when it last ran. */
  variables: SearchState
}

/** A function changes the search. "run" passes it on to the queries. Steps of one tap are applied in order. */
type Step = ((search: SearchState) => SearchState) | 'run'

export const FIRST_PAGE: SKPageInput = {from: 0, size: 10}
const EMPTY: SearchState = {query: '', filters: [], page: FIRST_PAGE}

/** Shorter texts are ignored, because a single character finds nearly everything. */
const SHORTEST_QUERY = 2

function updateSearch({search, variables}: Searches, step: Step): Searches {
  if (step !== 'run') return {search: step(search), variables}
  const query = search.query.trim()
  const next = {...search, query: query.length < SHORTEST_QUERY ? '' : query}
  const isNew = JSON.stringify(next) !== JSON.stringify(variables)
  return {search, variables: isNew ? next : variables}
}

const SearchContext = createContext<(Searches & {updateSearch: (step: Step) => void}) | undefined>(undefined)

/** Reads the filters of the user's last search on this device. The search text is not stored. */
export async function readStoredFilters(): Promise<SearchVariables> {
  const stored = await getValue<SearchVariables>(STORAGE_KEYS.ASSET_FILTERS_STATE)
  return stored?.filters ? stored : {} // Without its filters, the record is damaged.
}

/** Holds one search of the fleet for a screen and everything in it. Stores the filters for the next time. */
export function AssetSearchProvider({initial, children}: PropsWithChildren<{initial: SearchVariables}>) {
  const [searches, dispatch] = useReducer(updateSearch, {...EMPTY, ...initial}, start => ({
    search: start,
    variables: start,
  }))
  const {variables} = searches
  useEffect(() => {
    const {query, ...filters} = variables
    void setValue(STORAGE_KEYS.ASSET_FILTERS_STATE, filters)
  }, [variables])

  return <SearchContext value={{...searches, updateSearch: dispatch}}>{children}</SearchContext>
}

export function useAssetSearch() {
  const shared = use(SearchContext)
  if (!shared) throw new Error('There is no AssetSearchProvider around this.')
  return shared
}
