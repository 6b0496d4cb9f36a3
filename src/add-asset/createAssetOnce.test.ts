import {createAsset, getUserAssets, isCustomNameTaken} from '@/api/queries/assets'
import {ApiError} from '@/api/request/ApiError'
import {type AssetFormValues, getFilled} from '@/assets/form/assetForm'

import {createAssetOnce, NAME_TAKEN, toCreateBody} from './createAssetOnce'

jest.mock('@/platform/logError')
jest.mock('@/api/queries/assets', () => ({
  ASSET_SEARCH_QUERY_LIMIT: 100,
  createAsset: jest.fn(),
  getUserAssets: jest.fn(),
  isCustomNameTaken: jest.fn(),
}))

const filled: AssetFormValues = {
  assetCustomName: ' Loader 7 ',
  assetVin: '1M8GDM9AXKP042788',
  assetSerial: 'L7',
  assetHours: '0',
  assetYear: '2019',
  assetName: '',
  assetGroup: [],
  assetMake: {equipment_make_id: 3, name: 'Bobcat'},
  assetCustomModel: 'T999',
}
const known = {custom_name: 'Loader 7', hours: 0, year: 2019, equipment_make_id: 3, model: 'T999'}

it.each([
  ['equipment', 1, {serial_number: 'L7'}],
  ['vehicle', 2, {vin: '1M8GDM9AXKP042788'}],
])('sends only filled fields that fit the asset type: %s', (_, assetTypeId, fitting) => {
  const body = toCreateBody(getFilled({...filled, assetTypeId}))
  expect(body).toEqual({asset_type_id: assetTypeId, ...known, ...fitting})
})

const lost = new TypeError('Failed to fetch')
const mine = {assetTypeId: 1, assetCustomName: 'Loader 7', assetSerial: 'L7'}
const record = {asset_id: 5, custom_name: 'Loader 7', serial_number: 'L7'}

/** Sets the answers: whether the name is taken, before and after the request, and the assets with this name. */
function serve(answers: (boolean | Error)[], found: object[] = []) {
  jest.resetAllMocks()
  for (const answer of answers) {
    if (answer instanceof Error) jest.mocked(isCustomNameTaken).mockRejectedValueOnce(answer)
    else jest.mocked(isCustomNameTaken).mockResolvedValueOnce(answer)
  }
  jest.mocked(getUserAssets).mockResolvedValue({data: found} as never)
}

it('finds the new asset after a lost answer, but not another asset with the same name', async () => {
  serve([false, true], [{...record, asset_id: 4, serial_number: 'K1'}, record])
  jest.mocked(createAsset).mockRejectedValue(lost)
  await expect(createAssetOnce().create(1, mine)).resolves.toEqual({asset: record, held: mine})

  serve([false, true], [{...record, serial_number: 'K1'}])
  jest.mocked(createAsset).mockRejectedValue(lost)
  await expect(createAssetOnce().create(1, mine)).rejects.toBe(lost)
})

it('sends nothing if the name is already taken, but continues if the name check fails', async () => {
  serve([true])
  await expect(createAssetOnce().create(1, mine)).rejects.toThrow(NAME_TAKEN)
  expect(createAsset).not.toHaveBeenCalled()

  serve([new ApiError('Out of order', 500)])
  jest.mocked(createAsset).mockResolvedValue(record)
  await expect(createAssetOnce().create(1, mine)).resolves.toMatchObject({asset: record})
})

it('returns the form that the server has saved, even if a later one was refused', async () => {
  // The server creates the asset late: only the third attempt finds it.
  serve([false, false, false, true], [record])
  jest
    .mocked(createAsset)
    .mockRejectedValueOnce(lost)
    .mockRejectedValueOnce(new ApiError('No such year', 400))
  const {create} = createAssetOnce()
  await expect(create(1, mine)).rejects.toBe(lost)
  await expect(create(1, {...mine, assetYear: '1066'})).rejects.toThrow('No such year')
  await expect(create(1, {...mine, assetYear: '2019'})).resolves.toEqual({asset: record, held: mine})
  expect(createAsset).toHaveBeenCalledTimes(2)
})
