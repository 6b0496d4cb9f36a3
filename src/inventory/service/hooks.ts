import {useMutation} from '@apollo/client/react'

import {hooksFor} from '@/api/graphql/hooksFor'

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
