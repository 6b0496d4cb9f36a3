import type {AssetStatusRecord} from '@/api-types/assets'
import {addFilters} from '@/store/apiAssetFilters'
import {setAssets} from '@/store/assets'

import {
  fetchAsset,
  fetchAssetsByAssetIds,
  fetchAssetStatusByAssetId,
  fetchBatchedAssetStatuses,
  fetchMissingAssetStatuses,
  updateAsset,
} from './assets'
import {dispatch, getState, NO_ANSWER, shownToast, startFakeServer} from './fakeServer'

jest.mock('@/platform/logError')

const STATUSES = 'post /users/5/assets/statuses'
const ids = (count: number) => Array.from({length: count}, (_, index) => index + 1)

it.each([
  [0, []],
  [1000, [1000]],
  [1001, [1000, 1]],
])('loads the statuses of %i assets in pages of 1000', async (count, pages) => {
  const {bodies} = startFakeServer({[STATUSES]: [200, [{asset_id: 1, hours: 5}]]})
  await dispatch(fetchBatchedAssetStatuses({assetIds: ids(count)}))
  expect((bodies as {asset_ids: number[]}[]).map(({asset_ids}) => asset_ids.length)).toEqual(pages)
  expect(getState().assetStatuses.isFetching).toBe(false)
})

it.each([[500], [NO_ANSWER]])('does not mark asset statuses as loaded after a failure (%i)', async status => {
  startFakeServer({
    [STATUSES]: [status, {message: 'down'}],
    'get /assets/1/status': [status, {message: 'down'}],
  })
  await expect(dispatch(fetchBatchedAssetStatuses({assetIds: [1]}))).rejects.toBeDefined()
  await dispatch(fetchAssetStatusByAssetId(1)).catch(() => {})
  expect(getState().assetStatuses).toEqual({byAssetId: {}, isFetching: false, lastFetched: 0})
})

it('takes an empty answer for a machine without a live status, not for a failure', async () => {
  startFakeServer({'get /assets/7/status': [204]})
  await expect(dispatch(fetchAssetStatusByAssetId(7))).rejects.toMatchObject({status: 404})
})

it('reloads only the asset statuses that are missing', async () => {
  const {bodies} = startFakeServer({[STATUSES]: [200, [{asset_id: 1}, {asset_id: 3}]]})
  dispatch(setAssets({assets: {1: {}, 2: {}, 3: {}}} as never))
  await dispatch(fetchMissingAssetStatuses())
  const second = dispatch(fetchMissingAssetStatuses())
  await dispatch(fetchMissingAssetStatuses()) // one is running already
  await second
  expect(bodies).toEqual([{asset_ids: [1, 2, 3]}, {asset_ids: [2]}])
})

it('loads an asset, and stops waiting after a failure', async () => {
  startFakeServer({'get /assets/7': [200, {asset_id: 7, company_id: 9}]})
  const loading = dispatch(fetchAsset(7))
  expect(getState().assets.isFetching).toBe(true)
  await loading
  expect(getState().assets).toMatchObject({
    assets: {7: {_isTSPOwned: false}},
    assetsById: [7],
    isFetching: false,
  })

  startFakeServer({'get /assets/7': [404, {}]})
  await dispatch(fetchAsset(7))
  expect(getState().assets).toMatchObject({assets: {}, isFetching: false})
})

it('adds saved fields to the status of the asset, but not refused ones', async () => {
  startFakeServer({'patch /assets/9': [204]})
  await expect(dispatch(updateAsset(9, {tracker_id: 3}))).resolves.toBe(true)
  expect(getState().assetStatuses.byAssetId).toEqual({9: {asset_id: 9, tracker_id: 3}})
  expect(shownToast()).toBe('success: Successfully updated asset')

  startFakeServer({'patch /assets/9': [400, {message: 'Too low'}]})
  await expect(dispatch(updateAsset(9, {hours: 1} as AssetStatusRecord))).resolves.toBe(false)
  expect(getState().assetStatuses.byAssetId).toEqual({})
  expect(getState().loading.isVisible).toBe(false)
  expect(shownToast()).toBe('error: Too low')
})

it.each([
  ['shows success if only the answer to an asset update got lost', 3, 'success: Successfully updated asset'],
  ['shows an error if an asset update did not reach the server', 2, 'error: '],
])('%s', async (_, tracker_id, toast) => {
  startFakeServer({'patch /assets/9': [NO_ANSWER], 'get /assets/9': [200, {asset_id: 9, tracker_id}]})
  await expect(dispatch(updateAsset(9, {tracker_id: 3}))).resolves.toBe(tracker_id === 3)
  expect(shownToast()).toContain(toast)
})

it('marks serviced assets of other companies', async () => {
  const records = [7, 8].map(asset_id => ({asset_id, company: {company_id: 2}}))
  const {bodies} = startFakeServer({'post /users/5/assets/all': [200, records]})
  dispatch(addFilters({asset: {asset_has_msp: {asset_ids: [7, 8]}, asset_has_tsp: {asset_ids: [8]}}}))
  await dispatch(fetchAssetsByAssetIds({assetIds: [7, 7, 8]}))
  expect(bodies).toEqual([{asset_ids: [7, 7, 8]}])
  expect(getState().assets.assets).toEqual({7: {...records[0], _isTSPOwned: true}, 8: records[1]})
})

it('reports an error only once if several pages of assets fail', async () => {
  startFakeServer({'post /users/5/assets/all': [500]})
  const onError = jest.fn()
  await dispatch(fetchAssetsByAssetIds({assetIds: ids(2001), onError}))
  expect(onError).toHaveBeenCalledTimes(1)
  expect(getState().api.assets.isFetching).toBe(false)
})
