import type {UserRecord, ViewPreferences} from '@/api-types/people'
import {JsonReader} from '@/kernel/JsonReader'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {KernelStorage} from '@/kernel/KernelStorage'

import {
  elseNothing,
  get,
  judged,
  patch,
  post,
  put,
  optional,
  resource,
  search,
  type Id,
} from '../request/resource'
import type {ApiResponse} from '../request/send'
import {mergeViewSettings, mergingWrite} from './viewSettings'

/** Merges the server's view settings into those on the device, if there are any. The server's settings come first. */
const withStoredSettings = ({preferences}: {preferences: unknown}): ViewPreferences =>
  mergeViewSettings(JsonReader.parse(KernelStorage.get('cv_user_view_settings')), preferences)

const settings = (client_application_id: Id, preferences: object) => ({
  url: `/users/${KernelAuthentication.getUserId()}/preferences?client_application_id=${client_application_id}`,
  body: {client_application_id, preferences},
})

function filteredAssets({categories = [], orderBy}: {categories?: string[]; orderBy?: string} = {}) {
  const byCategory = categories.length > 0 && `categories=${categories.join('-')}`
  const query = [byCategory, orderBy && `order_by_field=${orderBy}`].filter(Boolean).join('&')
  return {url: `/users/${KernelAuthentication.getUserId()}/filtered/assets${query && `?${query}`}`}
}

function judgeUser({status, content}: ApiResponse) {
  return status === 200 ? {name: 'user' as const, user: content as UserRecord} : null
}

function judgeCreation({status, content}: ApiResponse, user?: object) {
  if (status === 201) return {name: 'created' as const, user: content as UserRecord}
  if (status === 409) return {name: 'emailTaken' as const}
  if (status === 400) return {name: 'badRequest' as const, user}
  return null
}

/**
 * Finds out whether an email address is free. The request tries to create a user without a name, which the server
 * always refuses: with 409 if the address is taken, with 400 if it is free.
 */
function judgeEmail({status}: ApiResponse) {
  if (status === 400) return {name: 'available' as const}
  if (status === 409) return {name: 'unavailable' as const}
  return null
}

/**
 * Finds out whether a user name is free. If it belongs to a colleague who is no driver, the event "exists" names this
 * colleague. If it belongs to anybody else, the name is unavailable.
 */
function judgeUsername({status, content}: ApiResponse) {
  if (status === 404) return {name: 'available' as const}
  const {user_id, is_member_of_company, is_driver} = content as Record<string, unknown>
  return is_member_of_company && !is_driver
    ? {name: 'exists' as const, user: user_id as number}
    : {name: 'unavailable' as const}
}

// prettier-ignore
const users = resource({
  create: judged(post('/users'), judgeCreation),
  fetch: judged(get('/users/{userId?}'), judgeUser),
  update: patch('/users/{userId?}', 204, 'updated', optional<unknown>, {key: 'user'}),
  fetchViewSettings: get('/users/{me}/preferences?client_application_id={id}', 'any', 'preferences', withStoredSettings),
  replaceViewSettings: put(settings),
  fetchUsersAlertById: get('/users/{me}/alerts/{alertId}', 'any', 'alert', optional<unknown>),
  fetchUserAssetFilters: get(filteredAssets),
  checkUsernameAvailability: judged(get('/companies/{myCompany}/user/username/{username%}/exists'), judgeUsername, elseNothing),
})

export const UserEndpoints = users.endpoints

export const UserPublishers = {
  ...users.publishers,
  checkEmailAvailability: judged(search('/users {email_address}'), judgeEmail).publish,
  replaceViewSettings: judged(
    mergingWrite(UserEndpoints.fetchViewSettings, UserEndpoints.replaceViewSettings),
    ({content}) => ({name: 'replaced' as const, preferences: content as ViewPreferences}),
  ).publish,
}
