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

/** The context that sends an operation to the service for the fleet. */
export const onFleetService = {clientName: 'FleetGraphQLAPI'}

/** Loads the first page of the screen's search, and how many assets it finds in all. */
export const useMapData = (options?: useQuery.Base.Options<MapAssetsAnswer, SearchVariables>) =>
  useFetchMapAssetsQuery({
    fetchPolicy: 'cache-and-network',
    ...options,
    variables: useAssetSearch().variables,
    context: onFleetService,
  })

/** Loads one asset. It comes from the cache if a search has found it. If not, the request repeats until it succeeds. */
export const useMapAsset = ({
  variables,
  fetchPolicy,
}: {
  variables: {id: number | string}
  fetchPolicy?: FetchPolicy
}) =>
  useFetchHoverCardAssetQuery({
    // As text, because the cache treats the questions for the number 7 and for the text "7" as two.
    variables: {id: String(variables.id)},
    fetchPolicy,
    context: {...onFleetService, isPersistent: true},
  })

/** Loads further pages of the search. Their assets go into the cache, where the rows of the list find them. */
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
  /** Called after each answer of the service, even if the data is unchanged. */
  onCompleted?: (answer: FacetAnswer) => void
  onError?: (error: Error) => void
}

/** Loads one facet of the screen's search: the values of a filter, or the place of each asset. */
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
