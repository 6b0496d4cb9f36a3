import type {AssetFormValues} from '@/assets/form/assetForm'
import {BuildConfig} from '@/config/BuildConfig'
import {ADA, BEN, credentialsOf} from '@/identity/testing/device'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import root from '@/store'
import {authSetJWT} from '@/store/auth'
import {LocaleSettings} from '@/utils/LocaleSettings'

import type {AssetData} from './editForm'
import {sendChanges} from './saveSteps'

const fetchMock = jest.fn()
beforeEach(() => {
  global.fetch = fetchMock.mockReset().mockResolvedValue({ok: true, status: 204, text: async () => ''})
  Object.assign(BuildConfig, {apiUrl: ''})
})
afterEach(LocaleSettings.reset)

const requests = () =>
  fetchMock.mock.calls.map(([path, {method, body}]) => [`${method} ${path}`, JSON.parse(body)])

const group = (organization_id: number) => ({organization_id, name: `Group ${organization_id}`})
const data = {
  asset: {asset_id: 7, organizations_assets: [group(1), group(9)]},
  organizations: [group(1), group(2)],
  purchase: {purchase_history_id: 5, oec: 900},
} as unknown as AssetData

const send = (form: AssetFormValues, held: AssetFormValues = {}, changes: Partial<AssetData> = {}) =>
  sendChanges(
    {form, changed: Object.keys(form) as (keyof AssetFormValues)[], data: {...data, ...changes}},
    async () => held,
  )

it.each<[string, AssetFormValues, [string, object], Partial<AssetData>?]>([
  ['a removed price', {assetPurchasePrice: ''}, ['PATCH /assets/7/purchase-history-v2/5', {oec: null}]],
  [
    'the first price as a new purchase record',
    {assetPurchasePrice: '12,500.50'},
    ['POST /purchase-history-v2/2', {asset_id: 7, oec: 12500.5}],
    {purchase: {}},
  ],
  ['an odometer in kilometers as miles', {assetOdometer: '321.87'}, ['PATCH /assets/7', {odometer: 200}]],
  ['a normalized VIN', {assetVin: '1m8gd m9axk p042788'}, ['PATCH /assets/7', {vin: '1M8GDM9AXKP042788'}]],
  ['a removed tracker', {assetTracker: undefined}, ['PATCH /assets/7', {tracker_id: null}]],
  [
    "a new group together with a group that the user can't see",
    {assetGroup: [group(2)]},
    ['PUT /assets/7/organizations', {organization_ids: [9, 2]}],
  ],
])('sends %s', async (_, form, request, changes = {}) => {
  LocaleSettings.set({unit: 'metric'})
  await expect(send(form, {}, changes)).resolves.toMatchObject({failures: []})
  expect(requests()).toEqual([request])
})

it.each([
  ['continues after a lost answer if the server saved the change', {assetCustomName: 'Loader'}, 2, 0],
  ['sends nothing more if the first change was not saved', {}, 1, 1],
])('%s', async (_, held, sent, failed) => {
  fetchMock.mockRejectedValueOnce(new Error('offline'))
  const {failures} = await send({assetCustomName: 'Loader', assetGroup: [group(1)]}, held)
  expect([requests().length, failures.length]).toEqual([sent, failed])
})

const bought = (time: string) => ({assetPurchaseDate: new Date(`2026-05-04T${time}Z`)})

it.each<[string, AssetFormValues, AssetFormValues]>([
  ['same groups in another order', {assetGroup: [group(1), group(2)]}, {assetGroup: [group(2), group(1)]}],
  ['name without its trailing space', {assetCustomName: 'Loader '}, {assetCustomName: 'Loader'}],
  ['price without its trailing zero', {assetPurchasePrice: '950.50'}, {assetPurchasePrice: '950.5'}],
  ['date without its milliseconds', bought('15:00:00.123'), bought('15:00:00')],
])('recognizes a saved change after a lost answer: %s', async (_, form, held) => {
  fetchMock.mockRejectedValueOnce(new Error('offline'))
  await expect(send(form, held)).resolves.toEqual({saved: Object.keys(form), failures: []})
})

it('stops saving if another user signs in meanwhile', async () => {
  function signIn(person: typeof ADA) {
    const {accessToken} = credentialsOf(person)
    Object.assign(KernelAuthentication, {isUserAuthenticated: () => true, getUserId: () => person.userId})
    setTokenSource(async () => accessToken)
    root.store.dispatch(authSetJWT(accessToken))
  }
  signIn(ADA)
  fetchMock.mockImplementationOnce(async () => {
    signIn(BEN)
    return new Response(null, {status: 204})
  })
  void send({assetCustomName: 'Loader', assetBranch: {branch_id: 4} as AssetFormValues['assetBranch']})
  await new Promise(resolve => setTimeout(resolve))
  expect(requests()).toEqual([['PATCH /assets/7', {custom_name: 'Loader'}]])
})
