import {slice} from './slice'

/** The assets that match a filter, and their number. For asset types, groups and branches it is in `count_assets`. */
export type AssetFacet = {asset_ids: number[]; count?: number; count_assets?: number}

type AssetFacets = Record<string, Record<string, AssetFacet>>

export const initialState = {filters: {} as AssetFacets, isFetching: false}

const {on, reducer} = slice(initialState)
export const apiAssetFilters = reducer

export const ASSET_FILTERS_ADD_FILTERS = 'ASSET FILTERS / ADD FILTERS'
export const addFilters = on(
  ASSET_FILTERS_ADD_FILTERS,
  (filters: AssetFacets) => ({filters}),
  (state, {filters}) => ({filters: {...state.filters, ...filters}}),
)

export const ASSET_FILTERS_SET_IS_FETCHING = 'ASSET FILTERS / SET IS FETCHING'
export const setIsFetching = on(ASSET_FILTERS_SET_IS_FETCHING, (isFetching: boolean) => ({isFetching}))
