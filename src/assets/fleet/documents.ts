import {gql, type TypedDocumentNode} from '@apollo/client'

import type {
  AssetLiveView,
  AssetLocation,
  AssetResultHit,
  FacetAnswer,
  MapAssetsAnswer,
  PagedAssetsAnswer,
  SearchVariables,
  StatusIndicator,
} from './records'

export const AssetResultFieldsFragmentDoc: TypedDocumentNode<AssetResultHit> = gql`
  fragment AssetResultFields on AssetResultHit {
    id
    customName
    photo
    address
    description
    companyAssetRelationships
    makeModel
    assetTypeName
    attributes {
      label
      type
    }
    statusIndicator {
      color
      label
    }
    location {
      lat
      lon
    }
    mapVisualIndicator
    rentalStatus {
      assetId
      rentalId
    }
  }
`

const SUMMARY = `
  summary {
    total
    appliedFilters {
      display
      id
      identifier
      label
      ... on ValueSelectedFilter {
        value
      }
    }
  }
`

const HITS = `
  hits(page: $page, sortBy: $sortBy) {
    items {
      ... on AssetResultHit {
        ...AssetResultFields
      }
    }
    page {
      total
      totalPages
      pageNumber
      from
      size
    }
    sortedBy
  }
`

export const FetchMapAssetsDocument: TypedDocumentNode<MapAssetsAnswer, SearchVariables> = gql`
  query FetchMapAssets($query: String, $page: SKPageInput, $sortBy: String, $filters: [SKFiltersSet]) {
    assets(query: $query, filters: $filters) {
      ${SUMMARY}
      ${HITS}
    }
  }
  ${AssetResultFieldsFragmentDoc}
`

export const FetchPagedAssetsDocument: TypedDocumentNode<PagedAssetsAnswer, SearchVariables> = gql`
  query FetchPagedAssets($page: SKPageInput, $query: String, $sortBy: String, $filters: [SKFiltersSet]) {
    assets(query: $query, filters: $filters) {
      ${HITS}
    }
  }
  ${AssetResultFieldsFragmentDoc}
`

export const FetchMapAssetsFacetDocument: TypedDocumentNode<
  FacetAnswer,
  Pick<SearchVariables, 'query' | 'filters'> & {identifier: string}
> = gql`
  query FetchMapAssetsFacet($query: String, $identifier: String!, $filters: [SKFiltersSet]) {
    assets(query: $query, filters: $filters) {
      ${SUMMARY}
      facet(identifier: $identifier) {
        __typename
        display
        label
        type
        identifier
        ... on HierarchicalMenuFacet {
          entries {
            count
            id
            isSelected
            label
          }
        }
        ... on RefinementSelectFacet {
          entries {
            isSelected
            label
            count
            id
          }
        }
        ... on MapDataFacet {
          mapData
        }
      }
    }
  }
`

export const FetchHoverCardAssetDocument: TypedDocumentNode<{asset?: AssetResultHit | null}, {id: string}> =
  gql`
    query FetchHoverCardAsset($id: ID!) {
      asset(id: $id) {
        ...AssetResultFields
      }
    }
    ${AssetResultFieldsFragmentDoc}
  `

/** Asks for the id, too. Without it, the cache could not tell which asset the badge belongs to. */
export const FetchAssetStatusBadgeDocument: TypedDocumentNode<
  {asset?: {id: string; statusIndicator?: StatusIndicator | null} | null},
  {id: string}
> = gql`
  query FetchAssetStatusBadge($id: ID!) {
    asset(id: $id) {
      id
      statusIndicator {
        color
        label
      }
    }
  }
`

export const AssetLocationUpdatesDocument: TypedDocumentNode<
  {assetLocation?: AssetLocation | null},
  Record<string, never>
> = gql`
  subscription AssetLocationUpdates {
    assetLocation {
      assetId
      lat
      lng
    }
  }
`

export const AssetLocationLiveDocument: TypedDocumentNode<
  {assetLiveView?: AssetLiveView | null},
  {assetId: string; minutes?: number}
> = gql`
  subscription AssetLocationLive($assetId: String!, $minutes: Int) {
    assetLiveView(assetId: $assetId, minutes: $minutes) {
      assetId
      direction
      lat
      lng
      speed
      timestamp
      type
    }
  }
`
