import type {Id} from '@/api/request/resource'
import type {AssetPurchaseHistory} from '@/api-types/assets'

import {request, type RequestSettings} from './request'
import {useInvalidatingMutation} from './useInvalidatingMutation'
import {type QueryOptions, useQueryFor, useUser} from './useQueryFor'

export enum ASSET_PURCHASE_HISTORY_POST_TYPE {
  BULK = 1,
  SINGULAR = 2,
}

type Rights = {can_create_asset_financial_records?: boolean; can_read_asset_financial_records?: boolean}

/** Whether the user may change what a machine has cost. This needs the right to write prices and to read them. */
export const mayEditPrices = ({
  can_create_asset_financial_records,
  can_read_asset_financial_records,
}: Rights) => Boolean(can_create_asset_financial_records && can_read_asset_financial_records)

export const ASSET_PURCHASE_HISTORY_QUERY_KEY = (assetId?: Id | null) => ['asset-purchase-history', assetId]

/** Loads what an asset has cost. Without a purchase history, the record has no `purchase_history_id`. */
export const fetchAssetPurchaseHistory = (assetId: Id) =>
  request.get<Partial<AssetPurchaseHistory>>({url: `/assets/${assetId}/purchase-history-v2`})

/** Loads what an asset has cost, if the user may see it. */
export function useAssetPurchaseHistory(
  {assetId}: {assetId?: Id | null},
  options?: QueryOptions<Partial<AssetPurchaseHistory>>,
) {
  const {can_create_asset_financial_records, can_read_asset_financial_records} = useUser()
  return useQueryFor(assetId, ASSET_PURCHASE_HISTORY_QUERY_KEY(assetId), fetchAssetPurchaseHistory, {
    enabled: Boolean(can_create_asset_financial_records || can_read_asset_financial_records),
    ...options,
  })
}

type Creation = {postType: ASSET_PURCHASE_HISTORY_POST_TYPE; payload: object; opts?: RequestSettings}

export const createAssetPurchaseHistory = ({postType, payload, opts}: Creation) =>
  request.post({url: `/purchase-history-v2/${postType}`, body: payload, opts})
export const useCreateAssetPurchaseHistory = () => useInvalidatingMutation(createAssetPurchaseHistory)

type Update = {assetId: Id; purchaseHistoryId: Id; payload: object}

export const updateAssetPurchaseHistory = ({assetId, purchaseHistoryId, payload}: Update) =>
  request.patch({url: `/assets/${assetId}/purchase-history-v2/${purchaseHistoryId}`, body: payload})
export const useUpdateAssetPurchaseHistory = () =>
  useInvalidatingMutation(updateAssetPurchaseHistory, ({assetId}) =>
    ASSET_PURCHASE_HISTORY_QUERY_KEY(assetId),
  )
