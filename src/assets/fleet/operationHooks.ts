import {hooksFor, subscriptionHookFor} from '@/api/graphql/hooksFor'

import {
  AssetLocationLiveDocument,
  AssetLocationUpdatesDocument,
  FetchAssetStatusBadgeDocument,
  FetchHoverCardAssetDocument,
  FetchMapAssetsDocument,
  FetchMapAssetsFacetDocument,
  FetchPagedAssetsDocument,
} from './documents'

// The hooks for each GraphQL operation. Screens use the hooks in `searches.ts`, which send them to the right service.

export const [useFetchMapAssetsQuery, useFetchMapAssetsLazyQuery] = hooksFor(FetchMapAssetsDocument)
export const [useFetchPagedAssetsQuery, useFetchPagedAssetsLazyQuery] = hooksFor(FetchPagedAssetsDocument)
export const [useFetchMapAssetsFacetQuery, useFetchMapAssetsFacetLazyQuery] =
  hooksFor(FetchMapAssetsFacetDocument)
export const [useFetchHoverCardAssetQuery, useFetchHoverCardAssetLazyQuery] =
  hooksFor(FetchHoverCardAssetDocument)
export const [useFetchAssetStatusBadgeQuery, useFetchAssetStatusBadgeLazyQuery] = hooksFor(
  FetchAssetStatusBadgeDocument,
)

export const useAssetLocationUpdatesSubscription = subscriptionHookFor(AssetLocationUpdatesDocument)
export const useAssetLocationLiveSubscription = subscriptionHookFor(AssetLocationLiveDocument)
