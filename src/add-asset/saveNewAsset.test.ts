import type {AssetFormValues} from '@/assets/form/assetForm'
import {BuildConfig} from '@/config/BuildConfig'
import root from '@/store'

import type {AssetCreation} from './createAssetOnce'
import {saveNewAsset} from './saveNewAsset'

const fetchMock = jest.fn()
beforeEach(() => {
  global.fetch = fetchMock.mockReset().mockResolvedValue({ok: true, status: 204, text: async () => ''})
  Object.assign(BuildConfig, {apiUrl: ''})
})

const named = {assetTypeId: 1, assetCustomName: 'Loader 7'}
const bought = {assetPurchaseDate: new Date('2026-05-04T12:00Z')}
const tulsa = {branch_id: 1, name: 'Tulsa'}

it.each<[string, AssetFormValues, AssetFormValues, unknown[]]>([
  ['a price of nothing', {assetPurchasePrice: '0.00'}, {}, []],
  [
    'a day, and a price of nothing',
    {assetPurchasePrice: '0', ...bought},
    {},
    [['/purchase-history-v2/2', {asset_id: 7, invoice_purchase_date: '2026-05-04T12:00:00.000Z'}]],
  ],
  ['no branch any more, after a late answer', {}, {assetBranch: tulsa}, []],
  [
    'another branch, after a late answer',
    {assetBranch: {branch_id: 2, name: 'Omaha'}},
    {assetBranch: tulsa},
    [['/assets/7/branch-assignments', {assignment_type_id: 1, branch_id: 2}]],
  ],
])('once there is an asset, of %s the servers get what they can take', async (_, form, held, requests) => {
  const creation = {create: async () => ({asset: {asset_id: 7}, held: {...named, ...held}})}
  const saving = saveNewAsset({...named, ...form}, creation as unknown as AssetCreation)
  await expect(root.store.dispatch(saving)).resolves.toMatchObject({assetId: 7, unsaved: []})
  expect(fetchMock.mock.calls.map(([path, {body}]) => [path, JSON.parse(body)])).toEqual(requests)
})
