import type {OperationVariables, TypedDocumentNode} from '@apollo/client'
import {useLazyQuery, useMutation, useQuery} from '@apollo/client/react'

import {
  CreateProviderToWorkOrderDocument,
  FullPartSearchDocument,
  PartsOnWorkOrderDocument,
  ProvidersDocument,
  StoreDocument,
  StorePartInventoryDocument,
  StoreToWorkOrderDocument,
  UserAuthorizationsDocument,
} from './documents'

function hooksFor<Data, Variables extends OperationVariables>(document: TypedDocumentNode<Data, Variables>) {
  const useDocument = (options: useQuery.Options<Data, Variables>) => useQuery(document, options)
  const useLazyDocument = (options: useLazyQuery.Options<Data, Variables>) => useLazyQuery(document, options)
  return [useDocument, useLazyDocument] as const
}

export const [useUserAuthorizationsQuery, useUserAuthorizationsLazyQuery] =
  hooksFor(UserAuthorizationsDocument)
export const [usePartsOnWorkOrderQuery, usePartsOnWorkOrderLazyQuery] = hooksFor(PartsOnWorkOrderDocument)
export const [useStorePartInventoryQuery, useStorePartInventoryLazyQuery] =
  hooksFor(StorePartInventoryDocument)
export const [useFullPartSearchQuery, useFullPartSearchLazyQuery] = hooksFor(FullPartSearchDocument)
export const [useProvidersQuery, useProvidersLazyQuery] = hooksFor(ProvidersDocument)
export const [useStoreQuery, useStoreLazyQuery] = hooksFor(StoreDocument)

export const useStoreToWorkOrderMutation = () => useMutation(StoreToWorkOrderDocument)
export const useCreateProviderToWorkOrderMutation = () => useMutation(CreateProviderToWorkOrderDocument)
