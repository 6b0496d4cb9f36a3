import type {Id} from '@/api/request/resource'
import {required} from '@/api/request/send'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {GeofenceRecord, OrganizationRecord, UserViewSettings} from '@/api-types/people'

import {getJson, request} from './request'
import {useInvalidatingMutation} from './useInvalidatingMutation'
import {type QueryOptions, sortByName, useQueryFor, useUser, withFields} from './useQueryFor'

export const fetchUserGeofences = (userId: Id, mask: string) =>
  getJson<GeofenceRecord[]>({url: `/users/${userId}/geofences`, opts: withFields(mask)})

export function useUserGeofences(options?: QueryOptions<GeofenceRecord[]>) {
  const {user_id} = useUser()
  return useQueryFor(
    user_id,
    ['user-geofences', user_id],
    id => fetchUserGeofences(id, XFieldsMasks.geofences),
    options,
  )
}

export const fetchUserOrganizations = async (userId?: Id) => {
  const [url, opts] = [`/users/${userId}/organizations`, withFields(XFieldsMasks.organizations)]
  const answer = required(await request.get<OrganizationRecord[] | object>({url, opts}))
  return sortByName(Array.isArray(answer) ? answer : []) // without groups, the server may send nothing
}

/** Loads the groups into which the company sorts its assets, sorted by name. */
export function useUserOrganizations(options?: QueryOptions<OrganizationRecord[]>) {
  const {user_id} = useUser()
  return useQueryFor(user_id, ['user-organizations', user_id], fetchUserOrganizations, options)
}

const viewSettingsKey = (userId?: Id) => ['view-settings', userId]

/** Loads the settings that the user has made in the platform's web product, such as the default branches. */
export function useViewSettings(options?: QueryOptions<UserViewSettings>) {
  const {user_id} = useUser()
  return useQueryFor(
    user_id,
    viewSettingsKey(user_id),
    id => getJson({url: `/users/${id}/preferences`, queryParams: {client_application_id: 1}}),
    options,
  )
}

export const updateViewSettings = (userId: Id | undefined, body: object) =>
  request.put({url: `/users/${userId}/preferences`, body})

/** Replaces all view settings at once: settings that are left out get lost. */
export function useMutateViewSettings() {
  const {user_id} = useUser()
  return useInvalidatingMutation(
    (body: object) => updateViewSettings(user_id, body),
    () => viewSettingsKey(user_id),
  )
}
