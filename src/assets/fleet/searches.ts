import {useApolloClient, type useQuery} from '@apollo/client/react'
import {useEffect, useEffectEvent} from 'react'

import {FetchPagedAssetsDocument} from './documents'
import {
  useFetchHoverCardAssetQuery,
  useFetchMapAssetsFacetQuery,
  useFetchMapAssetsQuery,
} from './operationHooks'
import type {FacetAnswer, FacetIdentifier, MapAssetsAnswer, SearchVariables} from './records'
import {useAssetSearch} from './searchState'

type FetchPolicy = useQuery.Base.Options['fetchPolicy']

/** Sends an operation to the service that knows the fleet. */
export const onFleetService = {clientName: 'FleetGraphQLAPI'}

/** The first hits of the screen's search, and how many there are. */
export const useMapData = (options?: useQuery.Base.Options<MapAssetsAnswer, SearchVariables>) =>
  useFetchMapAssetsQuery({
    fetchPolicy: 'cache-and-network',
    ...options,
    variables: useAssetSearch().variables,
    context: onFleetService,
  })

/** One asset. What any search has brought in comes from the cache; else it is asked for until there is an answer. */
export const useMapAsset = ({
  variables,
  fetchPolicy,
}: {
  variables: {id: number | string}
  fetchPolicy?: FetchPolicy
}) =>
  useFetchHoverCardAssetQuery({
    // As text: the cache would take a number for another asset.
    variables: {id: String(variables.id)},
    fetchPolicy,
    context: {...onFleetService, isPersistent: true},
  })

/** Further hits. They come with their asset records into the cache, where rows find them. */
export function useMapPagedAssetQuery() {
  const client = useApolloClient()
  return {
    fetchMore: ({variables}: {variables: SearchVariables}) =>
      client.query({
        query: FetchPagedAssetsDocument,
        variables,
        fetchPolicy: 'network-only',
        context: onFleetService,
      }),
  }
}

type FacetOptions = {
  facet: FacetIdentifier
  fetchPolicy?: FetchPolicy
  /** After each answer of the service, also when it has nothing new. */
  onCompleted?: (answer: FacetAnswer) => void
  onError?: (error: Error) => void
}

/** One facet of the screen's search: the values to choose from, or the place of each asset. */
export function useMapFacetData({
  facet,
  fetchPolicy = 'cache-and-network',
  onCompleted,
  onError,
}: FacetOptions) {
  const {query, filters} = useAssetSearch().variables
  const result = useFetchMapAssetsFacetQuery({
    variables: {query, filters, identifier: facet},
    fetchPolicy,
    context: onFleetService,
  })
  const {data, error, loading} = result

  const report = useEffectEvent(() => {
    if (error) onError?.(error)
    else if (data) onCompleted?.(data)
  })
  useEffect(() => {
    if (!loading) report()
  }, [data, error, loading])

  return result
}
