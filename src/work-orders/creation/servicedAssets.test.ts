import type {AssetRecord} from '@/api-types/assets'
import {ASSET_TYPE_ID} from '@/api-types/ids'

import {sortFoundAssets} from './servicedAssets'

const {equipment, trailer} = ASSET_TYPE_ID
const found = [
  [1, 'Loader 51', equipment],
  [2, 'Loader 5', equipment],
  [3, 'Loader 5 trailer', trailer],
  [4, 'Loader 5', equipment],
  [2, 'Loader 5', equipment],
].map(([asset_id, custom_name, asset_type_id]) => ({asset_id, custom_name, asset_type_id}) as AssetRecord)

it.each([
  ['Loader 5', [2, 4, 3, 1]],
  ['loader 5', [3, 2, 4, 1]],
])('lists each asset found for "%s" once, exact matches of the name first', (search, ids) => {
  expect(sortFoundAssets(found, search).map(({asset_id}) => asset_id)).toEqual(ids)
})
