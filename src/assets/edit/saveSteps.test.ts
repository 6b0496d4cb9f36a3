import type {AssetRecord} from '@/api-types/assets'
import {createAssetPurchaseHistory} from '@/assets/queries/purchaseHistory'

import {sendChanges} from './saveSteps'

jest.mock('@/assets/queries/purchaseHistory', () => ({
  ASSET_PURCHASE_HISTORY_POST_TYPE: {SINGULAR: 2},
  createAssetPurchaseHistory: jest.fn(),
}))

it.each([
  ['12000.5', ['assetPurchasePrice']],
  ['', []],
])('after a lost answer, a price typed as 12000.50 and held as "%s" has saved %j', async (held, saved) => {
  jest.mocked(createAssetPurchaseHistory).mockRejectedValue(new TypeError('Failed to fetch'))
  const file = {asset: {asset_id: 5} as AssetRecord}
  const form = {assetPurchasePrice: '12000.50'}
  const look = async () => ({assetPurchasePrice: held})
  await expect(sendChanges({form, changed: ['assetPurchasePrice'], file}, look)).resolves.toMatchObject({
    saved,
  })
})
