import type {AssetRecord, AssetStatusRecord as Status, AssetTimecard} from '@/api-types/assets'
import type {UpcomingService} from '@/api-types/maintenance'
import type {OrganizationRecord} from '@/api-types/people'
import type {TripRecord} from '@/api-types/trips'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {qs} from '../request/Kernel'
import {
  elseNothing,
  elseStatus,
  get,
  judged,
  patch,
  post,
  put,
  optional,
  remove,
  resource,
  search,
  required,
  type Id,
  type RequestSettings,
} from '../request/resource'
import {addPhotoUrlToAsset, setTSPOwned} from '../rules/assetUtilities'
import {judgeCurrentTrip, timecardsOf, tripsOf} from './usage'

/** Adds what screens need beyond the server's fields: the photo's address, and whether another company is the owner. */
export const forDisplay = (asset: AssetRecord) =>
  setTSPOwned(addPhotoUrlToAsset(asset), KernelAuthentication.getCompanyId())

const allForDisplay = (assets: AssetRecord[]) => assets.map(forDisplay)

const assetsByIds = ({assetIds, options}: {assetIds?: Id[]; options?: RequestSettings} = {}) => ({
  url: `/users/${KernelAuthentication.getUserId()}/assets/all`,
  body: {asset_ids: assetIds},
  ...options,
})

const snapshots = ({search: question}: RequestSettings = {}) => ({
  url: `/assets/condition-snapshots${qs(question)}`,
  headers: {'Content-Type': 'text/plain'},
})

const toBranch = (assetId: Id, branch_id: Id, assignment_type_id: Id, more?: object) => ({
  url: `/assets/${assetId}/branch-assignments`,
  body: {branch_id, assignment_type_id, ...more},
})

const organizations = (assetId: Id, organization_ids: Id[] = []) => ({
  url: `/assets/${assetId}/organizations`,
  body: {organization_ids},
})

const LIMIT = 'threshold_value_min, threshold_value_max, threshold_field, notify_operator'

// prettier-ignore
export const {endpoints: AssetEndpoints, publishers: AssetPublishers} = resource({
  fetchAll: get('/users/{me}/assets{q}', 200, 'assets', allForDisplay),
  fetchAllCount: get('/users/{me}/assets/count', 'any', 'count', ({count}) => count as number, elseStatus),
  fetchAssetsByIds: search(assetsByIds),

  fetchAsset: get('/assets/{assetId}', 200, 'asset', forDisplay),
  addAsset: post('/users/{me}/assets', 201, 'asset', required<AssetRecord>),
  updateAsset: patch('/assets/{assetId}', [200, 204], 'updated'),
  deleteAsset: remove('/assets/{assetId}', 'any', 'deleted', undefined, {fails: failure => ({name: 'error', message: failure?.data?.message ?? null})}),
  fetchSettings: get('/assets/{assetId}/settings', 'default', 'settings', optional<unknown>),
  updateSettings: patch('/assets/{assetId}/settings', 'default', 'updated'),
  fetchRentalRate: get('/assets/{assetId}/rental-rates{q}', 'default', 'rentalRate', optional<unknown>),
  fetchUpcomingServices: get('/assets/{assetId}/services/minimal?threshold=1', 'any', 'upcomingServices', optional<UpcomingService[]>, elseNothing),
  requestService: post('/assets/{assetId}/service-request', 201, 'serviceRequest', optional<unknown>),
  fetchConditionSnapshots: get(snapshots, 'default', 'snapshots', optional<unknown>),

  // The live state of an asset.
  fetchStatus: get('/assets/{assetId}/status', 'default', 'status', optional<Status>),
  fetchStatuses: get('/users/{me}/assets/statuses{q}', 'any', 'statuses', optional<Status[]>, elseStatus),
  fetchAssetStatusesByAssetIds: search('/users/{me}/assets/statuses {asset_ids}'),
  fetchBrakeStatus: get('/assets/{assetId}/brake-status'),
  fetchSubscribableStatuses: get('/assets/{assetId}/subscribable-status'),
  fetchJ1939Data: get('/assets/{assetId}/j1939-data{q}', 'any', 'data', optional<unknown>, {key: 'j1939Data', ...elseStatus}),
  fetchLastKnownLocation: get('/assets/{assetId}/last-location?end={end}', 'any', 'lastLocation', optional<unknown>, elseStatus),
  shareLocation: judged(post('/share/location {asset_id, phone}'), () => null, elseStatus),

  // The use of an asset.
  fetchTimecards: get(timecardsOf('assets'), 200, 'timecards', required<AssetTimecard[]>),
  fetchTrips: get(tripsOf('assets'), 200, 'trips', required<TripRecord[]>),
  fetchTripEvents: get('/assets/{assetId}/trips/{tripId}/events{q}', 'any', 'tripEvents', optional<unknown>),
  fetchCurrentTrip: judged(get('/users/{me}/assets/{assetId}/current-trip'), judgeCurrentTrip),
  fetchUsage: get('/assets/{assetId}/v2-usage{q}', 'any', 'usage', optional<unknown>, elseNothing),
  fetchBleMessageLogs: get('/assets/{assetId}/ble-message-logs?start_date={start}&end_date={end}'),
  fetchTrackingEvents: get('/assets/{assetId}/tracking-events?start_date={start%}&end_date={end%}'),
  fetchTrackingEventsTimecard: get('/assets/{assetId}/tracking-events/timecard?start_date={start%}&end_date={end%}'),

  // The groups and branches to which an asset belongs.
  fetchOrganizations: get('/assets/{assetId}/organizations', 'any', 'organizations', optional<OrganizationRecord[]>, elseNothing),
  replaceOrganizations: put(organizations, 'any', 'replaced', undefined, elseStatus),
  fetchBranchAssignments: get('/assets/{assetId}/branch-assignments?assignment_type_id={typeId}', 'any', 'fetchBranchAssignments', optional<unknown>, {key: 'assignments', ...elseStatus}),
  createBranchAssignment: post(toBranch, 'any', 'createBranchAssignment', optional<AssetRecord>, {key: 'asset', ...elseStatus}),
  updateBranchAssignment: patch('/assets/{assetId}/branch-assignments/{assignmentId}', 'any', 'updateBranchAssignment', optional<AssetRecord>, {key: 'asset', ...elseStatus}),

  // Limits. If a value crosses a limit, somebody is notified.
  addFuelThreshold: post('/assets/{assetId}/fuel-threshold {threshold_value}', 'any', 'added', optional<unknown>, {key: 'threshold'}),
  updateFuelThreshold: patch('/assets/{assetId}/fuel-threshold/{thresholdId} {threshold_value}', 'any', 'updated', optional<unknown>, {key: 'threshold'}),
  deleteFuelThreshold: remove('/assets/{assetId}/fuel-threshold/{thresholdId}', 'any', 'deleted'),
  addRegenThreshold: post('/assets/{assetId}/dpf-regen-status-threshold {threshold_value}', 'any', 'added', optional<unknown>, {key: 'threshold'}),
  updateRegenThreshold: patch('/assets/{assetId}/dpf-regen-status-threshold/{thresholdId} {threshold_value}', 'any', 'updated', optional<unknown>, {key: 'threshold'}),
  deleteRegenThreshold: remove('/assets/{assetId}/dpf-regen-status-threshold/{thresholdId}', 'any', 'deleted'),
  addThreshold: post(`/assets/{assetId}/threshold {${LIMIT}}`),
  updateThreshold: patch(`/assets/{assetId}/threshold/{thresholdId} {${LIMIT}}`),
  deleteThreshold: remove('/assets/{assetId}/threshold/{thresholdId}'),
})
