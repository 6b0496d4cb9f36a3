import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {findProblems, getChangedFields, getDisplayValue} from '@/assets/form/assetForm'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {type AssetFile, openAdditionalDetails, openPrimaryDetails, rebase} from './editForm'

afterEach(LocaleSettings.reset)

const [north, south, east] = ['North', 'South', 'East'].map((name, index) => ({
  organization_id: index + 1,
  name,
}))
const opened = {
  assetCustomName: 'Loader 7',
  assetYear: '2019',
  assetHours: '1200',
  assetGroup: [north, south],
}

it.each([
  ['the machine runs on', {assetYear: '2020'}, {assetHours: '1201'}, {assetYear: '2020'}, []],
  ['a corrected meter runs on', {assetHours: '900'}, {assetHours: '1201'}, {assetHours: '900'}, []],
  ['other details changed', {assetYear: '2020'}, {assetCustomName: 'L7'}, {assetYear: '2020'}, []],
  ['an earlier try got through', {assetYear: '2020'}, {assetYear: '2020'}, {}, []],
  [
    'both gave it a name',
    {assetCustomName: 'A'},
    {assetCustomName: 'B'},
    {assetCustomName: 'A'},
    ['assetCustomName'],
  ],
  [
    'both changed groups',
    {assetGroup: [south, east]},
    {assetGroup: [north]},
    {assetGroup: [south, east]},
    ['assetGroup'],
  ],
  ['an earlier try got through, written otherwise', {assetYear: ' 2020 '}, {assetYear: '2020'}, {}, []],
  ['no group is left', {assetGroup: []}, {}, {assetGroup: []}, []],
])('sends only what the user has changed, while %s', (_, mine, theirs, sent, overtaken) => {
  const latest = {...opened, ...theirs}
  const rebased = rebase({...opened, ...mine}, opened, latest)
  const changed = getChangedFields(rebased.form, latest)
  expect(Object.fromEntries(changed.map(field => [field, rebased.form[field]]))).toEqual(sent)
  expect(rebased.overtaken).toEqual(overtaken)
})

it('joins no model to the make that a colleague has chosen meanwhile', () => {
  const [bobcat, genie] = ['Bobcat', 'Genie'].map((name, index) => ({equipment_make_id: index, name}))
  const chosen = {assetMake: bobcat, assetCustomModel: 'T999'}
  const rebased = rebase(chosen, {assetMake: bobcat}, {assetMake: genie})
  expect(rebased).toMatchObject({form: chosen, overtaken: ['assetMake']})
})

const fileOf = (asset: Partial<AssetRecord>, status: Partial<AssetStatusRecord> = {}) =>
  ({asset: {asset_id: 1, custom_name: 'Truck', ...asset}, status}) as AssetFile

it("shows the odometer in the company's unit, and no group that the user can't see", () => {
  LocaleSettings.set({unit: 'metric'})
  const file = fileOf({organizations_assets: [{organization_id: 9}, north]}, {odometer: 100})
  const form = openAdditionalDetails({...file, organizations: [north, south] as AssetFile['organizations']})
  expect(form).toMatchObject({assetOdometer: '160.93', assetGroup: [north]})
})

it('shows a price as money', () => {
  const form = openAdditionalDetails({...fileOf({}), purchase: {oec: 12500}})
  expect(form.assetPurchasePrice).toBe('12,500.00')
  expect(getDisplayValue(form, 'assetPurchasePrice')).toBe('$12,500.00')
})

it('keeps a model of the user beside an empty one of the catalogue', () => {
  const empty = {equipment_model_id: null, name: null} as unknown as AssetRecord['equipment_model']
  const form = openPrimaryDetails(fileOf({model: 'T999', equipment_model: empty}))
  expect(form).toMatchObject({assetModel: undefined, assetCustomModel: 'T999'})
})

it.each([
  ['a missing name', {assetCustomName: ' '}, ['assetCustomName']],
  ['an empty meter', {assetHours: ''}, ['assetHours']],
  ['a reading with words', {assetHours: '1200 h'}, ['assetHours']],
  ['a number of a thousand or of one', {assetOdometer: '12,500'}, ['assetOdometer']],
  ['a year of two digits', {assetYear: '19'}, ['assetYear']],
  ['a letter that no VIN has', {assetVin: '1M8GDM9AXKPO42788'}, ['assetVin']],
  ['a VIN without its end', {assetVin: '1M8GDM9AXKP04278'}, ['assetVin']],
  ['no fault in a VIN from Europe', {assetVin: 'wvwzzz1kzaw123456 '}, []],
  ['a price that may be another', {assetPurchasePrice: '12,50,00'}, ['assetPurchasePrice']],
  ['no fault in a price in thousands', {assetPurchasePrice: '12,500'}, []],
  ['what may be empty', {assetVin: '', assetYear: '', assetPurchasePrice: '', assetName: ''}, []],
])('finds %s', (_, changes, problems) => {
  // Values that were wrong before must not keep the user from changing other fields.
  const form = openAdditionalDetails(fileOf({vin: 'OLD-1', year: 7}, {hours: 5}))
  expect(Object.keys(findProblems({...form, ...changes}, form))).toEqual(problems)
})
