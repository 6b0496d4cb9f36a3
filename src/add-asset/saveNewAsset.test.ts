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
  ['nothing if the price is 0', {assetPurchasePrice: '0.00'}, {}, []],
  [
    'only the purchase date if the price is 0',
    {assetPurchasePrice: '0', ...bought},
    {},
    [['/purchase-history-v2/2', {asset_id: 7, invoice_purchase_date: '2026-05-04T12:00:00.000Z'}]],
  ],
  ['nothing if the branch was removed after a lost answer', {}, {assetBranch: tulsa}, []],
  [
    'the new branch if it was changed after a lost answer',
    {assetBranch: {branch_id: 2, name: 'Omaha'}},
    {assetBranch: tulsa},
    [['/assets/7/branch-assignments', {assignment_type_id: 1, branch_id: 2}]],
  ],
])('after creating an asset, sends %s', async (_, form, held, requests) => {
  const creation = {create: async () => ({asset: {asset_id: 7}, held: {...named, ...held}})}
  const saving = saveNewAsset({...named, ...form}, creation as unknown as AssetCreation)
  await expect(root.store.dispatch(saving)).resolves.toMatchObject({assetId: 7, unsaved: []})
  expect(fetchMock.mock.calls.map(([path, {body}]) => [path, JSON.parse(body)])).toEqual(requests)
})
