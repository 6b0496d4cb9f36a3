import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {Kernel, type ApiResponse, type HttpRequest} from '../request/Kernel'
import type {RequestStream} from '../request/stream'
import {AssetEndpoints, AssetPublishers} from './assets'
import {BranchEndpoints, BranchJobs} from './branches'
import {CompanyEndpoints, CompanyPublishers} from './companies'
import {RentalPublishers} from './rentals'
import {UserEndpoints, UserPublishers} from './users'
import {VelloqPublishers} from './velloqs'
import {WorkOrderEndpoints, WorkOrderPublishers} from './workOrders'

const NO_ANSWER = 0
const request = jest.fn<Promise<ApiResponse>, [HttpRequest]>()

function answerWith(status: number, content?: unknown) {
  if (status === NO_ANSWER) request.mockRejectedValueOnce(new Error('offline'))
  else request.mockResolvedValueOnce({status, ok: status < 300, content, headers: {}})
}

const outcomeOf = (stream: RequestStream<any>) =>
  new Promise<object[]>(resolve => {
    const events: {name: string}[] = []
    stream.subscribe(event => {
      events.push(event)
      if (event.name === 'complete') resolve(events.slice(1, -1))
    })
  })

beforeEach(() => {
  request.mockReset().mockResolvedValue({status: 200, ok: true, content: undefined, headers: {}})
  Kernel.setClient({request})
  Kernel.setOverrideUrlRoot('')
  Object.assign(KernelAuthentication, {getUserId: () => 5, getCompanyId: () => 9, getToken: () => 'token'})
})

const mask = {headers: {'X-Fields': '{id}'}}

// prettier-ignore
it.each([
  ['get /work-orders', () => WorkOrderEndpoints.fetchAll()],
  ['get /work-orders?work_order_status_id=1&branch_id=3&branch_id=7', () => WorkOrderEndpoints.fetchAll({search: {work_order_status_id: 1, branch_id: [3, 7]}})],
  ['get /work-orders/4', () => WorkOrderEndpoints.fetch(4, {search: {a: 1}, ...mask})],
  ['patch /work-orders/4/status {"name":"closed"}', () => WorkOrderEndpoints.updateStatus(4, 'closed')],
  ['patch /work-orders/4 {}', () => WorkOrderEndpoints.update(4)],
  ['post /work-orders {"asset_id":null,"description":"Leak"}', () => WorkOrderEndpoints.create({user_ids_to_assign: [1], description: 'Leak', asset_id: null})],
  ['get /assets/12/timecard?iso_start=1%2B0&iso_end=2', () => AssetEndpoints.fetchTimecards(12, '1+0', '2', {isISO: true})],
  ['get /assets/12/trips?company_time_start_date=1%2B0&company_time_end_date=2&new=true', () => AssetEndpoints.fetchTrips(12, '1+0', '2', mask)],
  ['get /assets/12/last-location?end=1+0', () => AssetEndpoints.fetchLastKnownLocation(12, '1+0')],
  ['get /assets/12/tracking-events?start_date=1%2B0&end_date=2', () => AssetEndpoints.fetchTrackingEvents(12, '1+0', '2')],
  ['post /share/location {"asset_id":12,"phone":"555"}', () => AssetEndpoints.shareLocation(12, '555')],
  ['post /users/5/assets/statuses {"asset_ids":[1,2]}', () => AssetEndpoints.fetchAssetStatusesByAssetIds([1, 2])],
  ['get /companies/9/assets', () => CompanyEndpoints.fetchAssets(0)],
  ['get /companies/7/assets', () => CompanyEndpoints.fetchAssets(7)],
  ['post /companies/9/trackers {"serial":1}', () => CompanyEndpoints.createTracker({serial: 1})],
  ['get /companies/7/branches?active=false', () => BranchEndpoints.fetchCompanyBranches(7, true, {search: {active: false}})],
  ['get /companies/7/branches?active=true', () => BranchEndpoints.fetchCompanyBranches(7, true)],
  ['get /users/5', () => UserEndpoints.fetch()],
  ['get /users/5/filtered/assets?categories=a-b&order_by_field=name', () => UserEndpoints.fetchUserAssetFilters({categories: ['a', 'b'], orderBy: 'name'})],
  ['get /companies/9/user/username/a%20b/exists', () => UserEndpoints.checkUsernameAvailability('a b')],
])('sends the request %s', async (asked, send) => {
  await send()
  const [{method, url, body}] = request.mock.calls[0]
  expect([method, url, method === 'get' ? undefined : JSON.stringify(body)].filter(Boolean).join(' ')).toBe(asked)
})

const contract = {type: 'velloq', contract_id: 3}
const asset = {asset_id: 7, company: {company_id: 8}, photo: {filename: 'a.jpg', large: true, small: true}}
const cdn = (path: string) => expect.stringMatching(new RegExp(`/${path}$`))

// prettier-ignore
it.each([
  [201, {id: 1}, () => WorkOrderPublishers.create({}), [{name: 'workOrder', workOrder: {id: 1}}]],
  [200, {id: 1}, () => WorkOrderPublishers.create({}), []],
  [201, {id: 1}, () => WorkOrderPublishers.update(1, {}), [{name: 'created', status: 201, ok: true, content: {id: 1}, headers: {}}]],
  [200, undefined, () => WorkOrderPublishers.update(1, {}), [{name: 'fatalError'}]],
  [200, 'saved?', () => WorkOrderPublishers.updateNote(1, 2, {}), [{name: 'fatalError'}]],
  [204, undefined, () => WorkOrderPublishers.removeTag(1, 2), [{name: 'removed'}]],
  [204, undefined, () => WorkOrderPublishers.removeImage(1, 2), [{name: 'removed'}]],
  [200, {}, () => WorkOrderPublishers.updateStatus(1, 'closed'), [{name: 'status', status: 'closed'}]],
  [403, {message: 'no'}, () => WorkOrderPublishers.fetchAll(), [{name: 'forbidden', status: 403, error: {message: 'no'}, headers: {}}]],
  [422, 'why', () => AssetPublishers.addAsset({}), [{name: 'error', status: 422, error: 'why', headers: {}}]],
  [NO_ANSWER, undefined, () => WorkOrderPublishers.fetch(1), [{name: 'fatalError', fatalError: new Error('offline')}]],
  [NO_ANSWER, undefined, () => AssetPublishers.updateAsset(1, {}), [{name: 'fatalError'}]],
  [200, [asset], () => AssetPublishers.fetchAll(), [{name: 'assets', assets: [{...asset, _isTSPOwned: true, _photoUrl: cdn('uploads/small/a.jpg')}]}]],
  [200, {message: 'no list'}, () => AssetPublishers.fetchAll(), [{name: 'fatalError'}]],
  [200, {}, () => AssetPublishers.updateAsset(1, {}), [{name: 'updated'}]],
  [204, undefined, () => AssetPublishers.fetchStatus(1), [{name: 'status', status: undefined}]],
  [500, 'down', () => AssetPublishers.fetchOrganizations(1), [{name: 'organizations', organizations: 'down'}]],
  [404, {}, () => AssetPublishers.fetchCurrentTrip(1), [{name: 'currentTrip', currentTrip: null}]],
  [500, {}, () => AssetPublishers.fetchCurrentTrip(1), []],
  [NO_ANSWER, undefined, () => AssetPublishers.shareLocation(1, '5'), [{name: 'error', status: null}]],
  [NO_ANSWER, undefined, () => AssetPublishers.fetchUsage(1), []],
  [NO_ANSWER, undefined, () => BranchJobs.fetchAll(), [{name: 'fatalError', error: new Error('offline')}]],
  [200, [], () => BranchJobs.fetchCompanyBranches(7, true), [{name: 'fetchCompanyBranches', branches: []}]],
  [404, {}, () => CompanyPublishers.deleteUser(1, 2), [{name: 'deleted'}]],
  [201, {}, () => CompanyPublishers.createAssetsFromCsv(1, 'a'), [{name: 'created', status: 201, ok: true, content: {}, headers: {}}]],
  [409, {}, () => UserPublishers.create({}), [{name: 'emailTaken'}]],
  [500, {}, () => UserPublishers.create({}), []],
  [200, {user_id: 3, is_member_of_company: true, is_driver: false}, () => UserPublishers.checkUsernameAvailability('a'), [{name: 'exists', user: 3}]],
  [200, {user_id: 3, is_member_of_company: false}, () => UserPublishers.checkUsernameAvailability('a'), [{name: 'unavailable'}]],
  [200, [{type: 'other'}, contract], () => RentalPublishers.fetchRentalAgreement(1), [{name: 'agreement', agreement: contract}]],
  [200, [], () => RentalPublishers.fetchRentalAgreement(1), [{name: 'no rental contract found'}]],
  [204, undefined, () => RentalPublishers.updateCompanyRental(1, 2, {}), [{name: 'updated', rental: undefined}]],
  [200, [], () => VelloqPublishers.fetchAssetSchedule(1), [{name: 'assets', assets: []}]],
])('publishes the right event for a %i with %j: %s', async (status, content, publish, events) => {
  answerWith(status, content)
  expect(await outcomeOf(publish())).toEqual(events)
})

it('gives the files of a work order an absolute URL', async () => {
  const urls = [
    'https://files.test/a.pdf',
    "http://127.0.0.1:4000/Bob's%20crane!*.pdf",
    'b c.pdf',
    null,
    'a\nhttps://files.test/a.pdf',
  ]
  const work_order_files = urls.map(url => ({url}))
  answerWith(200, {work_order_files})
  await outcomeOf(WorkOrderPublishers.fetch(1))
  expect(work_order_files).toEqual([
    {url: urls[0], fileUrl: urls[0]},
    {url: urls[1], fileUrl: urls[1]},
    {url: urls[2], fileUrl: cdn('uploads/b c.pdf')},
    {url: null, fileUrl: undefined},
    {url: urls[4], fileUrl: cdn(`uploads/${urls[4]}`)},
  ])
})

const views = {list: {size: 'big', ids: [1, 2]}, map: {labels: true}}

it('changes one view setting and keeps the others', async () => {
  answerWith(200, {preferences: views})
  const preferences = {list: {size: 'big', ids: [3]}, map: {labels: true}}
  expect(await outcomeOf(UserPublishers.replaceViewSettings(1, {list: {ids: [3]}}))).toEqual([
    {name: 'replaced', preferences},
  ])
  expect(request).toHaveBeenLastCalledWith(
    expect.objectContaining({method: 'put', body: {client_application_id: 1, preferences}}),
  )
})

it('does not save view settings if the current ones cannot be loaded', async () => {
  answerWith(500, {message: 'down'})
  expect(await outcomeOf(CompanyPublishers.replaceViewSettings(1, {list: {}}))).toEqual([{name: 'error'}])
  expect(request).toHaveBeenCalledTimes(1)
})

it('caches the company, but not a failed load', async () => {
  answerWith(500, {message: 'down'})
  await outcomeOf(CompanyPublishers.fetch())
  answerWith(200, {company_id: 9})
  await outcomeOf(CompanyPublishers.fetch())
  expect(await outcomeOf(CompanyPublishers.fetch())).toEqual([{name: 'company', company: {company_id: 9}}])
  expect(request).toHaveBeenCalledTimes(2)
})
