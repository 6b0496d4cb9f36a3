import type {AssetRecord, AssetStatusRecord, KeypadCode, TrackerRecord} from '@/api-types/assets'
import type {CompanyRecord, UserRecord, ViewPreferences} from '@/api-types/people'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {qs} from '../request/Kernel'
import {
  elseFailed,
  elseNothing,
  get,
  judged,
  patch,
  post,
  put,
  optional,
  remove,
  resource,
  required,
  type Id,
  type RequestSettings,
} from '../request/resource'
import type {ApiResponse} from '../request/send'
import {addPhotoUrlToAsset, setTSPOwned} from '../rules/assetUtilities'
import {CompanyInformationCache} from '../rules/companyInformation'
import {mergingWrite} from './viewSettings'

const companyPath = (companyId?: Id | null) =>
  `/companies/${companyId || KernelAuthentication.getCompanyId()}`

/** Makes a request whose callers pass the body first. Without a company id, it goes to the user's own company. */
const bodyTo = (path: string) => (body: object, companyId?: Id) => ({
  url: companyPath(companyId) + path,
  body,
})

const companyUsers = (companyId?: Id | null, query?: object) => ({
  url: `${companyPath(companyId)}/users${qs(query)}`,
})

const userStatuses = (companyId?: Id | null, {user_ids}: {user_ids?: Id[]} = {}) => ({
  url: `${companyPath(companyId)}/user-statuses${qs({user_ids})}`,
})

const nearbyAssets = ({search}: RequestSettings = {}, companyId?: Id) => ({
  url: `${companyPath(companyId)}/assets-nearby${qs(search)}`,
})

/** Makes a request for the view settings of a company or of one of its users. Each client application has its own. */
const settingsOf = (owner: string, client_application_id: Id, preferences?: object) => ({
  url: `${owner}/preferences?client_application_id=${client_application_id}`,
  body: {client_application_id, preferences},
})
const settingsOfCompany = (clientId: Id, companyId?: Id) => settingsOf(companyPath(companyId), clientId)
const newSettingsOfCompany = (clientId: Id, preferences: object, companyId?: Id) =>
  settingsOf(companyPath(companyId), clientId, preferences)
const settingsOfUser = (clientId: Id, companyId: Id, userId: Id, preferences?: object) =>
  settingsOf(`/companies/${companyId}/users/${userId}`, clientId, preferences)

const preferencesOf = ({preferences}: {preferences: ViewPreferences}) => preferences

const withPhotos = (assets: AssetRecord[]) => assets.map(asset => addPhotoUrlToAsset(asset))

const withPhotosAndOwner = (assets: AssetRecord[], [companyId]: (Id | undefined)[]) =>
  withPhotos(assets).map(asset => setTSPOwned(asset, companyId || KernelAuthentication.getCompanyId()))

const judgeCompanies = ({status, content}: ApiResponse) =>
  status === 200
    ? {name: 'companies' as const, companies: content as CompanyRecord[]}
    : {name: 'error' as const, error: content as {message?: unknown}, status}

/** The requests for a company and what belongs to it. */
// prettier-ignore
const companies = resource({
  fetchAll: judged(get('/companies{q}'), judgeCompanies, {fails: error => ({name: 'error', error})}),
  fetch: get('/companies/{companyId?}'),
  updateCompanyInformation: patch(bodyTo(''), 'any', 'company', optional<CompanyRecord>, elseNothing),
  fetchElogsInformation: get('/companies/{companyId?}/elogs-info', 'any', 'elogs', optional<unknown>, elseNothing),
  updateElogsInformation: patch(bodyTo('/elogs-info'), 'any', 'company', optional<unknown>, elseFailed),
  fetchElogsSummary: get('/companies/{companyId?}/elogs-summary', 'any', 'summary', optional<unknown>, elseNothing),

  fetchViewSettings: get(settingsOfCompany, 'any', 'preferences', preferencesOf),
  replaceViewSettings: put(newSettingsOfCompany),
  fetchUserViewSettings: get(settingsOfUser, 'any', 'preferences', preferencesOf),
  replaceUserViewSettings: put(settingsOfUser),

  fetchUsers: get(companyUsers, 'any', 'users', optional<UserRecord[]>),
  fetchUserStatuses: get(userStatuses),
  createCompanyUser: post('/companies/{myCompany}/users'),
  createUsersFromCsv: post('/companies/{companyId?}/users/add {csv}'),
  updateUser: patch('/companies/{companyId}/users/{userId}{q}', 'any', 'updated', undefined, elseFailed),
  deleteUser: remove('/companies/{companyId}/users/{userId}', 'any', 'deleted', undefined, elseFailed),

  fetchAssets: get('/companies/{companyId?}/assets', 200, 'assets', withPhotosAndOwner),
  createAssetsFromCsv: post('/companies/{companyId?}/assets {csv}', [], 'created'),
  fetchNearbyAssets: get(nearbyAssets, 200, 'nearbyAssets', optional<unknown>),
  fetchServicedAssets: get('/companies/{companyId}/serviced-assets{q}', 200, 'assets', withPhotos),
  fetchServicedAssetStatuses: get('/companies/{companyId}/serviced-assets/status{q}', 200, 'statuses', required<AssetStatusRecord[]>),

  fetchKeypadCodes: get('/companies/{companyId?}/keypad-codes', 'any', 'codes', optional<KeypadCode[]>),
  createKeypadCode: post('/companies/{companyId?}/keypad-codes', 'any', 'createCode', optional<KeypadCode>, {key: 'code'}),

  fetchTrackers: get('/companies/{companyId?}/trackers{q}', 200, 'trackers', required<TrackerRecord[]>),
  fetchTracker: get('/companies/{companyId}/trackers/{trackerId}'),
  createTracker: post(bodyTo('/trackers')),

  fetchFinancialSchedules: get('/companies/{myCompany}/financial-schedules'),
  fetchFinancialSchedule: get('/companies/{myCompany}/financial-schedules/{scheduleId}'),
  createFinancialSchedule: post('/companies/{myCompany}/financial-schedules'),
  updateFinancialSchedule: patch('/companies/{myCompany}/financial-schedules/{scheduleId}'),
  fetchFinancialScheduleLogs: get((query?: object) => ({url: `${companyPath()}/financial-schedule-logs${qs(query)}`})),
})

export const CompanyEndpoints = companies.endpoints

/** Loads the company record once, and then returns it from the cache. With `isForced`, loads it again. */
async function readCompany(companyId?: Id | null, isForced = false): Promise<ApiResponse> {
  const known = CompanyInformationCache.getInformation()
  if (known && !isForced) return {status: 200, ok: true, content: known, headers: {}}
  const response = await CompanyEndpoints.fetch(companyId)
  if (response.status === 200) CompanyInformationCache.setInformation(response.content as CompanyRecord)
  return response
}

export const CompanyPublishers = {
  ...companies.publishers,
  fetchElogsInfo: companies.publishers.fetchElogsInformation,
  updateElogsInfo: companies.publishers.updateElogsInformation,

  fetch: judged(
    {isChange: false, send: readCompany},
    ({content}) => ({name: 'company' as const, company: content as CompanyRecord}),
    elseNothing,
  ).publish,
  replaceViewSettings: judged(
    mergingWrite(
      (clientId: Id) => CompanyEndpoints.fetchViewSettings(clientId),
      (clientId: Id, preferences: object) => CompanyEndpoints.replaceViewSettings(clientId, preferences),
    ),
    ({content}) => ({name: 'preferences' as const, preferences: content as ViewPreferences}),
  ).publish,
  replaceUserViewSettings: judged(
    mergingWrite(CompanyEndpoints.fetchUserViewSettings, CompanyEndpoints.replaceUserViewSettings),
    ({content}) => ({name: 'replaced' as const, preferences: content as ViewPreferences}),
  ).publish,
}
