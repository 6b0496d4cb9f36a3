import {buildSchema} from 'graphql'

export const fleetSchema = buildSchema(`
  type Query {
    assets(query: String, filters: [SKFiltersSet]): AssetSearch!
    asset(id: ID!): AssetResultHit
  }
  type Subscription {
    assetLocation: AssetLocation
    assetLiveView(assetId: String!, minutes: Int): AssetLiveView
  }

  input SKFiltersSet { identifier: String!, value: String }
  input SKPageInput { from: Int, size: Int }

  type AssetSearch {
    summary: Summary!
    hits(page: SKPageInput, sortBy: String): Hits!
    facet(identifier: String!): Facet
  }

  type Summary { total: Int!, appliedFilters: [SelectedFilter!]! }
  interface SelectedFilter { id: ID!, identifier: String!, label: String, display: String }
  type ValueSelectedFilter implements SelectedFilter {
    id: ID!, identifier: String!, label: String, display: String
    value: String!
  }

  type Hits { items: [AssetResultHit]!, page: Page!, sortedBy: String }
  type Page { total: Int!, totalPages: Int!, pageNumber: Int!, from: Int!, size: Int! }

  interface Facet { identifier: String!, label: String, type: String, display: String }
  type HierarchicalMenuFacet implements Facet {
    identifier: String!, label: String, type: String, display: String
    entries: [SKFacetSetEntry!]
  }
  type RefinementSelectFacet implements Facet {
    identifier: String!, label: String, type: String, display: String
    entries: [SKFacetSetEntry!]
  }
  type MapDataFacet implements Facet {
    identifier: String!, label: String, type: String, display: String
    mapData: String
  }
  type SKFacetSetEntry { id: ID!, label: String, count: Int!, isSelected: Boolean! }

  type AssetResultHit {
    id: Int!
    customName: String
    photo: String
    address: String
    description: String
    companyAssetRelationships: [CompanyAssetRelationship!]
    makeModel: String
    assetTypeName: String
    attributes: [Attribute!]
    statusIndicator: StatusIndicator
    location: Location
    mapVisualIndicator: MapAssetVisualIndicator
    rentalStatus: RentalStatus
  }
  type Attribute { label: String, type: String }
  type StatusIndicator { color: String, label: String }
  type Location { lat: Float!, lon: Float! }
  type RentalStatus { assetId: ID, rentalId: ID }

  type AssetLocation { assetId: ID!, lat: Float!, lng: Float! }
  type AssetLiveView {
    assetId: ID!
    direction: Float
    lat: Float!
    lng: Float!
    speed: Float
    timestamp: String!
    type: LiveUpdateType!
  }

  enum CompanyAssetRelationship { MANAGING_SERVICE MANAGING_TELEMATICS RENTING }
  enum MapAssetVisualIndicator {
    DRIVING IDLING IS_BEING_HAULED MANUAL_LOCATION NO_TRACKER OFF RUNNING UNKNOWN
  }
  enum LiveUpdateType { historic live }
`)
