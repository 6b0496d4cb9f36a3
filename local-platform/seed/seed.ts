import type {AssetPurchaseHistory, DiagnosticCodeRecord} from '@/api-types/assets'
import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

import {addDetails} from './addDetails'
import {createAssets, leaveGaps} from './assets'
import {createBluetoothTags} from './bluetoothTags'
import {createBranches, createCompanies} from './companies'
import {diagnosticCodesOf} from './diagnosticCodes'
import {createInventory} from './inventory'
import {createKeypads} from './keypads'
import {createRoles, createUsers} from './people'
import {createRentals} from './rentals'
import {createEntries, createJobs, createWorkCodes} from './time'
import {createTags, createTaskLists, createWorkOrders} from './workOrders'

export type {Person} from './people'

export type SeedOptions = {
  /** The number of assets that the first company has. */
  assets?: number
  workOrders?: number
}

const byKey = <Key extends string, Item extends Record<Key, number>>(key: Key, items: Item[]) =>
  new Map(items.map(item => [item[key] as number, item]))

/** Creates all data of the servers. It is the same at every start, except for the dates, which are relative to now. */
export function createData(
  url: string,
  {assets: assetCount = 320, workOrders: workOrderCount = 420}: SeedOptions = {},
) {
  const lastIds: Record<string, number> = {}
  /** Returns a new id. Each kind of record has its own counter, so records of different kinds can have equal ids. */
  const newId = (kind = '') => (lastIds[kind] = (lastIds[kind] ?? 900_000) + 1)

  const companies = byKey('company_id', createCompanies())
  const branches = byKey('branch_id', createBranches(companies))
  const users = byKey('user_id', createUsers(branches))
  const {assets, statuses} = createAssets(branches, assetCount)
  const diagnosticCodes = new Map<number, DiagnosticCodeRecord[]>()
  for (const asset of assets.values()) {
    const codes = diagnosticCodesOf(asset, statuses.get(asset.asset_id)!)
    diagnosticCodes.set(asset.asset_id, codes)
    asset.diagnostic_codes = codes.filter(({cleared}) => !cleared).map(({code}) => ({code}))
  }
  const tags = createTags()
  const taskLists = createTaskLists()
  const workOrders = byKey(
    'id',
    createWorkOrders({assets, branches, users, tags, taskLists, newId}, workOrderCount, url),
  )
  const rentals = createRentals({assets, companies, users, workOrders, newId})
  addDetails({workOrders, rentals, users, taskLists, newId}, url)
  const keypads = createKeypads({assets, users, rentals, newId})
  leaveGaps({assets, statuses, workOrders})
  const inventory = createInventory({branches, workOrders, newId})
  const workCodes = createWorkCodes(users.get(107)!)
  const jobs = createJobs(workCodes)
  const entries = createEntries({users, workOrders, jobs, newId})

  const subscriptions = new Map<number, WorkOrderSubscriptions>()
  for (const userId of users.keys()) {
    subscriptions.set(userId, {
      WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: ['push']},
      BRANCH_CREATE_WORK_ORDER: {enabled_channels: [], branch_ids: []},
    })
  }

  return {
    newId,
    companies,
    branches,
    users,
    /** The roles of the users, for the sign-in page. */
    roles: createRoles(),
    assets,
    statuses,
    /** The diagnostic codes by asset. */
    diagnosticCodes,
    /** The prices of assets. An asset's price is created when it is first requested. */
    purchases: new Map<number, Partial<AssetPurchaseHistory>>(),
    tags,
    taskLists,
    workOrders,
    rentals,
    /** The door codes of each company, and their assignments to machines. */
    keypads,
    /** The Bluetooth devices near the phone. */
    bluetoothTags: createBluetoothTags(assets.values()),
    /** Stores and their parts. */
    inventory,
    workCodes,
    jobs,
    /** Time cards, oldest first. */
    entries,
    /** Notification subscriptions by user. */
    subscriptions,
    /** Uploaded files by name. */
    uploads: new Map<string, {type: string; content: Buffer}>(),
    /** Uploaded photos that the app will use in a new record. */
    photos: new Map<number, {photo_id: number; filename: string}>(),
  }
}

export type Data = ReturnType<typeof createData>
