import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import * as batch from '@/store/apiAssets'
import {setAssets, updateFetchingStatus as setIsFetchingAsset} from '@/store/assets'
import {updateAssetStatuses, updateFetchingStatus as setIsFetchingStatus} from '@/store/assetStatuses'
import type {StoreState} from '@/store/hooks'
import {loadingSetIsVisible} from '@/store/loading'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {ApiError} from '../request/ApiError'
import {expectRecord, expectSuccess, required} from '../request/send'
import {AssetEndpoints, AssetPublishers, forDisplay} from '../resources/assets'
import {CompanyPublishers} from '../resources/companies'
import {assetSchema, assetsSchema, flatten, mspsSchema} from '../resources/schemas'
import {XFieldsMasks} from '../resources/XFieldsMasks'
import {assetFilterSelectors, selectAllAssetIds} from '../rules/assetFilterSelectors'
import {setTSPOwned} from '../rules/assetUtilities'
import {setLoading, runRequest, ignoreFailure} from './runRequest'

export const selectAssetsByAssetId = (state: StoreState) => state.assets.assets
export const selectAssetIds = (state: StoreState) => state.assets.assetsById
export const selectAssetStatuses = (state: StoreState) => state.assetStatuses.byAssetId

/** Loads the whole record: details and edit screens need fields outside the masks. Resolves after a failure too. */
export const fetchAsset =
  (assetId: number): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, AssetPublishers.fetchAsset(assetId), {
      log: {label: 'AssetJobs.fetchAsset()'},
      busy: setIsFetchingAsset,
      success: 'asset',
      onSuccess: ({asset}) => dispatch(setAssets(flatten(asset, assetSchema).entities)),
    }).catch(() => dispatch(loadingSetIsVisible(false)))

/** Loads the whole record. Rejects with what went wrong, which the caller tells the user. */
export const loadAsset =
  (assetId: number): AppThunk<Promise<AssetRecord>> =>
  async dispatch => {
    const asset = forDisplay(await expectRecord<AssetRecord>(AssetEndpoints.fetchAsset(assetId)))
    dispatch(setAssets(flatten(asset, assetSchema).entities))
    return asset
  }

/** Loads the assets that the company services for others. Resolves after a failure too. */
export const fetchMspAssets =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  (dispatch, getState) => {
    const companyId = getState().auth.user.company?.company_id ?? ''
    const options = {headers: {'X-Fields': XFieldsMasks.assets.container}, search: {'exclude-owned': true}}
    return runRequest(dispatch, CompanyPublishers.fetchServicedAssets(companyId, options), {
      log: {label: 'CompanyJobs.fetchServicedAssets()'},
      busy: isBusyShown ? setLoading() : undefined,
      success: 'assets',
      onSuccess: ({assets}) => dispatch(setAssets(flatten(assets, mspsSchema).entities)),
    }).catch(ignoreFailure)
  }

type AssetChanges = Partial<AssetStatusRecord & AssetRecord>

/** Whether the server holds these values of the asset. */
const holds =
  (assetId: number, data: AssetChanges): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const load = 'tracker_id' in data ? loadAsset : fetchAssetStatusByAssetId
    const latest: AssetChanges = await dispatch<Promise<AssetChanges>>(load(assetId))
    return (Object.keys(data) as (keyof AssetChanges)[]).every(field => latest[field] === data[field])
  }

/** Changes the tracker or a meter of an asset, also in its stored status. Resolves to whether this was saved. */
export const updateAsset =
  (assetId: number, data: AssetChanges = {}): AppThunk<Promise<boolean>> =>
  (dispatch, getState) => {
    function onSuccess() {
      const status = {...selectAssetStatuses(getState())[assetId], ...data, asset_id: assetId}
      dispatch(updateAssetStatuses([status as AssetStatusRecord]))
      dispatch(displayToast('Successfully updated asset', 'success'))
      return true
    }
    return runRequest(dispatch, AssetPublishers.updateAsset(assetId, data), {
      log: {
        label: 'AssetJobs.updateAsset()',
        context: {name: 'updateAsset', arguments: [{assetId}, {data}]},
      },
      busy: setLoading(),
      success: 'updated',
      onSuccess,
    }).catch(async refusal => {
      // Without a refusal, the change may be saved although its answer got lost.
      const isSaved = !refusal && (await dispatch(holds(assetId, data)).catch(() => false))
      return isSaved && onSuccess()
    })
  }

/**
 * Loads the live state of an asset. Rejects after any failure, and shows none. A machine that never reported has no
 * live state: whether the server then answers "not found" or with nothing, this rejects as a refusal.
 */
export const fetchAssetStatusByAssetId =
  (assetId: number): AppThunk<Promise<AssetStatusRecord>> =>
  async dispatch => {
    dispatch(setIsFetchingStatus(true))
    try {
      const answer = await expectSuccess(AssetEndpoints.fetchStatus(assetId))
      if (answer === null) throw new ApiError('The asset has no live status.', 404)
      const status = required(answer as AssetStatusRecord)
      dispatch(updateAssetStatuses([status]))
      return status
    } finally {
      dispatch(setIsFetchingStatus(false))
    }
  }

const PAGE_SIZE = 1000

/** Loads records in pages, all at once, and stores each page as it arrives. Rejects if one fails; the others go on. */
function inPages<Row>(
  ids: number[],
  load: (page: number[]) => Promise<{content: unknown}>,
  store: (rows: Row[]) => void,
) {
  const pages = Array.from({length: Math.ceil(ids.length / PAGE_SIZE)}, (_, page) =>
    ids.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE),
  )
  return Promise.all(
    pages.map(async page => {
      const {content} = await load(page)
      if (!Array.isArray(content)) throw new Error('A page of assets was answered without a list.')
      store(content)
    }),
  )
}

/** Loads the live state of the given assets, or of all assets in the store. Rejects if a part could not be loaded. */
export const fetchBatchedAssetStatuses =
  ({assetIds}: {assetIds?: number[] | null} = {}): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const ids = assetIds ?? selectAssetIds(getState())
    if (ids.length === 0) return
    dispatch(setIsFetchingStatus(true))
    try {
      await inPages<AssetStatusRecord>(
        ids,
        page => AssetEndpoints.fetchAssetStatusesByAssetIds(page),
        statuses => dispatch(updateAssetStatuses(statuses)),
      )
    } finally {
      dispatch(setIsFetchingStatus(false))
    }
  }

/**
 * Loads the live state of the assets that have none yet. For a screen that comes into view: an earlier load may have
 * failed in part.
 */
export const fetchMissingAssetStatuses = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const {byAssetId, isFetching} = getState().assetStatuses
  if (isFetching) return
  await dispatch(
    fetchBatchedAssetStatuses({assetIds: selectAssetIds(getState()).filter(id => !byAssetId[id])}),
  )
}

/**
 * Makes a function that marks an asset if the asset filters say that it is serviced for another company. At present
 * nothing loads these filters, so it marks none.
 */
export function getAssetDecorator(state: StoreState) {
  const hasProvider = new Set(assetFilterSelectors.selectAssetFiltersAssetHasTspAssetIds(state))
  const serviced = new Set(
    assetFilterSelectors.selectAssetFiltersAssetHasMspAssetIds(state).filter(id => !hasProvider.has(id)),
  )
  const companyId = KernelAuthentication.getCompanyId()
  return (asset: AssetRecord) => (serviced.has(asset.asset_id) ? setTSPOwned(asset, companyId) : asset)
}

type AssetBatch = {
  /** If missing, all assets that the store knows of are loaded. */
  assetIds?: number[] | null
  fields?: string
  onError?: (message: string) => void
}

/**
 * Loads the records of many assets into the store. Never rejects: after a failure, `onError` gets the text for the
 * user.
 */
export const fetchAssetsByAssetIds =
  ({assetIds, fields = XFieldsMasks.assets.container, onError}: AssetBatch = {}): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const decorate = getAssetDecorator(getState())
    const ids = assetIds ?? selectAllAssetIds(getState())
    if (ids.length === 0) return
    dispatch(batch.setIsFetching(true))
    try {
      await inPages<AssetRecord>(
        ids,
        page => AssetEndpoints.fetchAssetsByIds({assetIds: page, options: {headers: {'X-Fields': fields}}}),
        records => {
          const assets = records.map(decorate)
          dispatch(batch.setAssets(assets))
          dispatch(setAssets(flatten(assets, assetsSchema).entities))
        },
      )
    } catch {
      onError?.('There was an error fetching assets. Please contact customer support if this issue persists.')
    }
    dispatch(batch.setIsFetching(false))
  }
