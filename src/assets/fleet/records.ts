/** The records of the fleet search, with the names that the service gives them. */

type Values<Table> = Table[keyof Table]

export const CompanyAssetRelationship = {
  ManagingService: 'MANAGING_SERVICE',
  ManagingTelematics: 'MANAGING_TELEMATICS',
  Renting: 'RENTING',
} as const

export const MapAssetVisualIndicator = {
  Driving: 'DRIVING',
  Idling: 'IDLING',
  IsBeingHauled: 'IS_BEING_HAULED',
  ManualLocation: 'MANUAL_LOCATION',
  NoTracker: 'NO_TRACKER',
  Off: 'OFF',
  Running: 'RUNNING',
  Unknown: 'UNKNOWN',
} as const

export const LiveUpdateType = {Historic: 'historic', Live: 'live'} as const

/** `color` is "hollow", "primary", "success", "accent", "warning" or "danger". Any other colour is shown as neutral. */
export type StatusIndicator = {color?: string | null; label?: string | null}
export type AssetAttribute = {label?: string | null; type?: string | null}

/** An asset as the search returns it. */
export type AssetResultHit = {
  __typename: 'AssetResultHit'
  /** The `asset_id` of the other services, as a number or as text. */
  id: number | string
  customName?: string | null
  /** A file name. */
  photo?: string | null
  address?: string | null
  description?: string | null
  companyAssetRelationships?: Values<typeof CompanyAssetRelationship>[] | null
  makeModel?: string | null
  assetTypeName?: string | null
  attributes?: AssetAttribute[] | null
  statusIndicator?: StatusIndicator | null
  location?: {lat: number; lon: number} | null
  mapVisualIndicator?: Values<typeof MapAssetVisualIndicator> | null
  rentalStatus?: {assetId: number | string; rentalId?: number | string | null} | null
}

export type SKPageInput = {from: number; size: number}

/** One chosen value of a filter: the `identifier` of the facet, and as `value` the id of one of its entries. */
export type SKFiltersSet = {identifier: string; value: string}

/** What to search for. */
export type SearchVariables = {
  query?: string
  filters?: SKFiltersSet[]
  page?: SKPageInput
  sortBy?: string
}

export type FacetIdentifier =
  'BRANCHES' | 'ASSET_TYPE_ID' | 'GROUPS_ORGANIZATION_NAME' | 'COMPUTED_STATUS' | 'MAP_DATA'

export type FacetEntry = {id: string; label?: string | null; count: number; isSelected: boolean}

type FacetLook = {
  identifier: string
  label?: string | null
  type?: string | null
  display?: string | null
}
export type MapDataFacet = FacetLook & {__typename: 'MapDataFacet'; mapData?: string | null}
export type ValueFacet = FacetLook & {
  __typename: 'HierarchicalMenuFacet' | 'RefinementSelectFacet'
  entries?: FacetEntry[] | null
}
/** The kinds of facets that have no values to choose from. */
type OtherFacet = FacetLook & {__typename: 'DateRangeFacet' | 'RangeFacet' | 'MapDenseSamplingFacet'}
export type Facet = MapDataFacet | ValueFacet | OtherFacet

type AppliedFilter = {
  id: string
  identifier: string
  label?: string | null
  display?: string | null
  /** Missing if the filter isn't a chosen value. */
  value?: string | null
}
type Summary = {total: number; appliedFilters?: AppliedFilter[] | null}
type Hits = {
  items?: (AssetResultHit | null)[] | null
  page?: (SKPageInput & {total: number; totalPages: number; pageNumber: number}) | null
  sortedBy?: string | null
}

export type MapAssetsAnswer = {assets?: {summary?: Summary | null; hits?: Hits | null} | null}
export type PagedAssetsAnswer = {assets?: {hits?: Hits | null} | null}
export type FacetAnswer = {assets?: {summary?: Summary | null; facet?: Facet | null} | null}

export type AssetLocation = {assetId: number | string; lat: number; lng: number}
export type AssetLiveView = AssetLocation & {
  direction?: number | null
  speed?: number | null
  timestamp: string
  type: Values<typeof LiveUpdateType>
}
