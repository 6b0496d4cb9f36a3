import type {ASSET_FILTER_TYPES_MAP, FilterFacet} from './facets'

export type PickerRoute = (typeof ASSET_FILTER_TYPES_MAP)[FilterFacet]['route']

export type AssetFilterRoutes = {AssetFilterHome: undefined} & Record<PickerRoute, {activeFacet: FilterFacet}>
