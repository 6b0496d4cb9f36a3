import {getMakes, getModels} from '@/api/queries/catalogue'

import {getVINFromBarcodes, getVINFromTexts} from './findVin'
import {lookUpVehicle, toFormChanges} from './lookUpVehicle'

jest.mock('@/platform/logError')
jest.mock('@/api/queries/catalogue', () => ({getMakes: jest.fn(), getModels: jest.fn()}))

const VIN = '1M8GDM9AXKP042788'

it.each([
  ['spaces and dashes', ['1M8GDM9-AXKP 042 788']],
  ['a line break', ['1M8GDM9AX\nKP042788']],
  ['digits misread as letters', ['lM8GDM9AXKPO42788']],
  ['other lines around it', ['MFD BY\n1M8GDM9AXKP042788\nGVWR 19500']],
  ['another text before it', ['GVWR 19500', VIN]],
  ['the label "VIN:"', ['VIN: 1M8GDM9AXKP042788']],
  ['the label "V.I.N." and a space', ['V.I.N. 1M8GDM9AX KP042788']],
  ['a misread label and other lines around it', ['MFD BY\nVlN NO. 1M8GDM9AXKP042788\nGVWR 19500']],
  ['a label and other text on the same line', ['MFD BY FORD VIN: 1M8GDM9AXKP042788 TYPE: TRUCK']],
])('reads a VIN with %s', (_, texts) => expect(getVINFromTexts(texts)).toBe(VIN))

it.each([
  ['a number that is cut off', 'VIN 1M8GD39AXKP042'],
  ['an engine number', 'ENGINE NO. 1M8GDM9AXKP042788'],
])('finds no VIN in %s', (_, text) => expect(getVINFromTexts([text])).toBeUndefined())

it.each([
  [[`I${VIN}`], VIN],
  [['4006381333931', VIN], VIN],
  [[VIN.replace('42', '24')], undefined],
])('from barcodes %j, reads the VIN %s', (values, found) => expect(getVINFromBarcodes(values)).toBe(found))

const [ford, ram] = ['Ford', 'Ram'].map((name, index) => ({equipment_make_id: index + 1, name}))
const f150 = {equipment_model_id: 9, name: 'f-150'}

/** Sets the answer of the public VIN service. All its values are texts, and many are empty. */
const answer = (values: Record<number, string | null>) => {
  global.fetch = async () =>
    new Response(
      JSON.stringify({
        Results: Object.entries(values).map(([id, Value]) => ({VariableId: Number(id), Value})),
      }),
    )
}
const decoded = {143: '0', 156: null, 26: 'FORD', 28: 'F-150', 29: '2019'}

it.each([
  ['known make and model', decoded, {assetMake: ford, assetModel: f150, assetYear: '2019'}],
  [
    'known make, unknown model',
    {...decoded, 28: 'F-650'},
    {assetMake: ford, assetCustomModel: 'F-650', assetYear: '2019'},
  ],
  ['unknown make', {...decoded, 26: 'MACK'}, {assetYear: '2019'}],
  ['no details found', {143: '0', 26: '', 28: null, 29: ''}, {}],
])('fills in the form from the VIN: %s', async (_, values, changes) => {
  jest.mocked(getMakes).mockResolvedValue([ram, ford])
  jest.mocked(getModels).mockImplementation(async (_name, makeId) => (makeId === 1 ? [f150] : []))
  answer(values)
  const form = toFormChanges(await lookUpVehicle(VIN))
  expect(form).toEqual({assetVin: VIN, ...changes})
  // If the catalogue doesn't have the make, the user's own make and model stay.
  expect('assetModel' in form).toBe('assetMake' in changes)
})

it('fails if the VIN service reports an error for the VIN', async () => {
  answer({...decoded, 143: '1,11', 191: '1 - Check Digit'})
  await expect(lookUpVehicle(VIN)).rejects.toThrow('1 - Check Digit')
})

it.each([
  ['fails', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['does not answer', () => new Promise<never>(() => {})],
])('leaves the make and model of the form unchanged if the catalogue %s', async (_, search) => {
  jest.useFakeTimers()
  jest.mocked(getMakes).mockResolvedValue([ford])
  jest.mocked(getModels).mockImplementation(search)
  answer(decoded)
  const looking = lookUpVehicle(VIN)
  await jest.advanceTimersByTimeAsync(20_000)
  expect(toFormChanges(await looking)).toEqual({assetVin: VIN, assetYear: '2019'})
  jest.useRealTimers()
})
