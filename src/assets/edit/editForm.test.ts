import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {findProblems, getChangedFields, getDisplayValue} from '@/assets/form/assetForm'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {type AssetData, openAdditionalDetails, openPrimaryDetails, mergeChanges} from './editForm'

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
  ['the hours on the server went up', {assetYear: '2020'}, {assetHours: '1201'}, {assetYear: '2020'}, []],
  ['the user corrected the hours', {assetHours: '900'}, {assetHours: '1201'}, {assetHours: '900'}, []],
  ['a colleague changed the name', {assetYear: '2020'}, {assetCustomName: 'L7'}, {assetYear: '2020'}, []],
  ['the server already has the change', {assetYear: '2020'}, {assetYear: '2020'}, {}, []],
  [
    'both changed the name',
    {assetCustomName: 'A'},
    {assetCustomName: 'B'},
    {assetCustomName: 'A'},
    ['assetCustomName'],
  ],
  [
    'both changed the groups',
    {assetGroup: [south, east]},
    {assetGroup: [north]},
    {assetGroup: [south, east]},
    ['assetGroup'],
  ],
  ['the server has the change without extra spaces', {assetYear: ' 2020 '}, {assetYear: '2020'}, {}, []],
  ['the user removed all groups', {assetGroup: []}, {}, {assetGroup: []}, []],
])('sends only the fields that the user changed: %s', (_, mine, theirs, sent, conflicts) => {
  const latest = {...opened, ...theirs}
  const merged = mergeChanges({...opened, ...mine}, opened, latest)
  const changed = getChangedFields(merged.form, latest)
  expect(Object.fromEntries(changed.map(field => [field, merged.form[field]]))).toEqual(sent)
  expect(merged.conflicts).toEqual(conflicts)
})

it('keeps the make that belongs to the entered model if a colleague changes the make', () => {
  const [bobcat, genie] = ['Bobcat', 'Genie'].map((name, index) => ({equipment_make_id: index, name}))
  const chosen = {assetMake: bobcat, assetCustomModel: 'T999'}
  const merged = mergeChanges(chosen, {assetMake: bobcat}, {assetMake: genie})
  expect(merged).toMatchObject({form: chosen, conflicts: ['assetMake']})
})

const dataOf = (asset: Partial<AssetRecord>, status: Partial<AssetStatusRecord> = {}) =>
  ({asset: {asset_id: 1, custom_name: 'Truck', ...asset}, status}) as AssetData

it("shows the odometer in the company's unit, and only the groups that the user can see", () => {
  LocaleSettings.set({unit: 'metric'})
  const data = dataOf({organizations_assets: [{organization_id: 9}, north]}, {odometer: 100})
  const form = openAdditionalDetails({...data, organizations: [north, south] as AssetData['organizations']})
  expect(form).toMatchObject({assetOdometer: '160.93', assetGroup: [north]})
})

it('formats the purchase price as money', () => {
  const form = openAdditionalDetails({...dataOf({}), purchase: {oec: 12500}})
  expect(form.assetPurchasePrice).toBe('12,500.00')
  expect(getDisplayValue(form, 'assetPurchasePrice')).toBe('$12,500.00')
})

it('shows the typed model if the asset has no model from the catalogue', () => {
  const empty = {equipment_model_id: null, name: null} as unknown as AssetRecord['equipment_model']
  const form = openPrimaryDetails(dataOf({model: 'T999', equipment_model: empty}))
  expect(form).toMatchObject({assetModel: undefined, assetCustomModel: 'T999'})
})

it.each([
  ['refuses a missing name', {assetCustomName: ' '}, ['assetCustomName']],
  ['refuses empty hours', {assetHours: ''}, ['assetHours']],
  ['refuses hours with letters', {assetHours: '1200 h'}, ['assetHours']],
  ['refuses an odometer of "12,500", which can also mean 12.5', {assetOdometer: '12,500'}, ['assetOdometer']],
  ['refuses a year with two digits', {assetYear: '19'}, ['assetYear']],
  ['refuses a VIN with the letter O', {assetVin: '1M8GDM9AXKPO42788'}, ['assetVin']],
  ['refuses a VIN that is too short', {assetVin: '1M8GDM9AXKP04278'}, ['assetVin']],
  ['accepts a European VIN', {assetVin: 'wvwzzz1kzaw123456 '}, []],
  ['refuses a price with misplaced commas', {assetPurchasePrice: '12,50,00'}, ['assetPurchasePrice']],
  ['accepts a price with a thousands separator', {assetPurchasePrice: '12,500'}, []],
  ['accepts empty optional fields', {assetVin: '', assetYear: '', assetPurchasePrice: '', assetName: ''}, []],
])('%s', (_, changes, problems) => {
  // Values that were wrong before must not keep the user from changing other fields.
  const form = openAdditionalDetails(dataOf({vin: 'OLD-1', year: 7}, {hours: 5}))
  expect(Object.keys(findProblems({...form, ...changes}, form))).toEqual(problems)
})
