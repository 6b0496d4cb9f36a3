import type {WorkOrder} from '@/api-types/workOrders'

import type {Branch} from './companies'
import type {Person} from './people'
import {createRandom, daysAgo} from './random'
import {table} from './table'
import type {NewId} from './workOrderRecords'

/** The parts in the stores. `for` lists the tags of work orders that need the part. Some parts have no number. */
const PARTS = table<'number' | 'name' | 'provider' | 'cost' | 'for'>(`
  number       | name                                                     | provider          | cost    | for
  P550588      | Fuel Filter, Spin-On                                     | Donaldson         | 18.4    | Engine, PM due
  P551010      | Fuel Filter, Water Separator                             | Donaldson         | 26.95   | Engine
  P822768      | Air Filter, Primary                                      | Donaldson         | 41.5    | Engine, PM due
  B7125        | Engine Oil Filter                                        | Baldwin           | 11.2    | Engine, PM due
  K060923      | Drive Belt, 6 Ribs                                       | Gates             | 24.75   | Engine
  33959        | Thermostat Kit                                           | Gates             | 19.9    | Engine
  1G911-33690  | Drain Plug Gasket                                        | Kubota            | 0.99    | Engine, PM due
  15W40-5      | Engine Oil 15W-40, 5 gal                                 | Prairie Lube      | 84      | Engine, PM due
  31-MHD       | Battery, 12 V, Group 31                                  | Interstate        | 189.95  | Electrical, Safety hold
  T-105        | Battery, 6 V, Deep Cycle                                 | Trojan            | 168     | Electrical
  1600403      | Joystick Controller, Drive and Steer, with Enable Trigger | JLG              | 1284.5  | Electrical
  96012GT      | Limit Switch, Pothole Guard                              | Genie             | 74.2    | Safety hold, Electrical
  BA-112       | Backup Alarm, 112 dB                                     | Roadside Electric | 38.6    | Electrical
  GS-18        | Ground Strap, 18 in                                      | Roadside Electric | 7.35    | Electrical
  WL-4800      | LED Work Light, 48 W                                     | Roadside Electric | 52      | Electrical, DOT
               | Heat Shrink Connectors, Box of 100                       | Roadside Electric | 23.1    | Electrical
  8M2T-36      | Hydraulic Hose, 1/2 in x 36 in                           | Gates             | 48.3    | Hydraulics
  8M2T-72      | Hydraulic Hose, 1/2 in x 72 in                           | Gates             | 71.85   | Hydraulics
  7023037      | Holding Valve, Lift Cylinder                             | JLG               | 312     | Hydraulics
  SK-8042T     | Seal Kit, Tilt Cylinder                                  | JLG               | 96.4    | Hydraulics
  HF35519      | Hydraulic Filter, Return                                 | Fleetguard        | 33.25   | Hydraulics, PM due
  AW46-5       | Hydraulic Oil AW 46, 5 gal                               | Prairie Lube      | 62.5    | Hydraulics, PM due
  4SRHF        | Quick Coupler, Flat Face, Female                         | Parker            | 57.15   | Hydraulics
  V1022-PUMP   | Main Hydraulic Pump, Reman                               | Kubota            | 2940    | Warranty claim
  355/55D625   | Tire, Foam Filled, Right                                 | OTR Wheel         | 1120    | Tires
  LN-2216      | Lug Nut, 22 mm                                           | OTR Wheel         | 3.15    | Tires, DOT
  400X86X52    | Rubber Track, 400 mm                                     | Summit Tracks     | 1385    | Tracks
  7233630      | Front Idler                                              | Bobcat            | 418.7   | Tracks
  SB-2-60      | Seat Belt, 2 in, Retractable                             | Bobcat            | 64.9    | Safety hold
  OR-LPG-5     | O-Ring, Propane Coupler                                  | Parker            | 1.45    | Safety hold
  BR-F550F     | Brake Rotor, Front                                       | Heartland Truck   | 142     | DOT
  BP-F550F     | Brake Pads, Front, Set                                   | Heartland Truck   | 88.25   | DOT
  MF-24        | Mud Flap, 24 in                                          | Heartland Truck   | 16.8    | DOT
  RH-KX040     | Cab Glass, Right Side                                    | Kubota            | 236     | Customer damage
               | Grease Cartridge, 14 oz                                  | Prairie Lube      | 6.4     | PM due, Tracks
  SN-80        | Spray Nozzle, Brass                                      | Parker            | 9.75    | PM due
`)

/**
 * The stores of a company besides the main store of each branch. Users may take parts only from their own branch, but
 * some of these stores are open to all users of the company.
 */
const NAMED_STORES = table<'id' | 'name' | 'of' | 'parent' | 'open to'>(`
  id  | name              | of | parent | open to
  791 | Central Warehouse | 1  |        | all
  792 | Service Truck 12  | 1  | 701    |
  793 | Tire Cage         | 1  | 701    |
  794 | Night Crib        | 2  | 702    | all
  795 | Service Truck 31  | 3  | 703    |
  796 | Container 4       | 21 | 721    |
`)

export type Part = {
  __typename: 'Part'
  id: number
  partType: {id: number; description: string}
  provider: Provider
  partNumber: string | null
}
export type Provider = {__typename: 'Provider'; id: number; name: string}

export type Store = {
  __typename: 'Branch' | 'NamedStore'
  id: number
  name: string
  companyId: number
  branchId: number
  parent: Store | null
  isOpenToAll: boolean
}

/** The stock of one part in one store. */
export type Stock = {
  id: number
  store: Store
  part: Part
  cost: number
  location: string | null
  threshold: number
  max: number
  total: number
  /** The quantity that is not reserved. */
  available: number
  /** The reserved quantities, by the id of the work order. */
  reserved: Record<number, number>
}

/** Parts on their way from one place to another. */
export type Transaction = {
  id: number
  from: Store | Provider
  to: Store | null
  /** The id of the work order or store that gets the parts. */
  toId: number
  transactionStatus: 'SUBMITTED' | 'PROCESSING' | 'COMPLETED'
  transactionType: 'STORE_TO_WORK_ORDER' | 'PROVIDER_TO_STORE'
  memo: string | null
  customId: string | null
  createdBy: string
  dateCompleted: string | null
  items: {id: number; part: Part; quantity: number; cost: number}[]
}

type Company = {branches: Map<number, Branch>; workOrders: Map<number, WorkOrder>; newId: NewId}

function createStores(branches: Company['branches']) {
  const stores = new Map<number, Store>()
  for (const {branch_id, company_id, name, active, is_public_msp} of branches.values()) {
    if (!active || is_public_msp) continue
    const id = 700 + branch_id
    const own = {companyId: company_id, branchId: branch_id, parent: null, isOpenToAll: false}
    stores.set(id, {__typename: 'Branch', id, name, ...own})
  }
  for (const {id, name, of, parent, 'open to': openTo} of NAMED_STORES) {
    stores.set(Number(id), {
      __typename: 'NamedStore',
      id: Number(id),
      name,
      companyId: branches.get(Number(of))!.company_id,
      branchId: Number(of),
      parent: stores.get(Number(parent)) ?? null,
      isOpenToAll: openTo === 'all',
    })
  }
  return stores
}

/** Creates the stores, the parts in them, and the requests for parts that belong to work orders. */
export function createInventory({branches, workOrders, newId}: Company) {
  const random = createRandom(23)
  const names = [...new Set(PARTS.map(({provider}) => provider))]
  const providers = names.map((name, index): Provider => ({__typename: 'Provider', id: 51 + index, name}))
  const parts = PARTS.map(({number, name, provider}, index): Part => ({
    __typename: 'Part',
    id: 2001 + index,
    partType: {id: 3001 + index, description: name},
    provider: providers[names.indexOf(provider)],
    partNumber: number || null,
  }))
  const stores = createStores(branches)

  const stocks: Stock[] = [...stores.values()].flatMap(store =>
    parts.flatMap((part, index): Stock | [] => {
      // A store that belongs to another store, for example a truck, has fewer kinds of parts.
      if (random.chance(store.parent ? 0.6 : 0.15)) return []
      const total = random.pick([0, 1, 2, 3, 4, 6, 8, 12, 24])
      return {
        id: newId('stock'),
        store,
        part,
        cost: Number(PARTS[index].cost),
        location: random.chance(0.9)
          ? `${random.pick(['A', 'B', 'C'])}-${random.between(1, 12)}-${random.between(1, 5)}`
          : null,
        threshold: 2,
        max: 24,
        total,
        available: total,
        reserved: {},
      }
    }),
  )

  const transactions: Transaction[] = []
  for (const {id, branch, tags, work_order_status_id, creator_user, date_completed} of workOrders.values()) {
    const store = stores.get(700 + (branch?.branch_id ?? 0))
    const fitting = PARTS.flatMap((row, index) =>
      tags.some(({name}) => row.for.includes(name)) ? {part: parts[index], cost: Number(row.cost)} : [],
    )
    if (!store || fitting.length === 0 || random.chance(0.4)) continue
    const isDone = work_order_status_id > 2
    const request = (transactionStatus: Transaction['transactionStatus'], most: number) =>
      transactions.push({
        id: newId('transaction'),
        from: store,
        to: null,
        toId: id,
        transactionStatus,
        transactionType: 'STORE_TO_WORK_ORDER',
        memo: null,
        customId: null,
        createdBy: `${creator_user?.first_name} ${creator_user?.last_name}`,
        dateCompleted: transactionStatus === 'COMPLETED' ? (date_completed ?? daysAgo(1)) : null,
        items: fitting.slice(0, random.between(1, most)).map(({part, cost}) => ({
          id: newId('transaction item'),
          part,
          quantity: random.pick([1, 1, 2, 4]),
          cost,
        })),
      })
    request(isDone ? 'COMPLETED' : random.pick(['PROCESSING', 'COMPLETED']), 4)
    if (!isDone && random.chance(0.5)) request('SUBMITTED', 2)
  }
  return {providers, parts, stores, stocks, transactions}
}

/**
 * Whether the user may take parts from this store. Managers may use all stores of their company, other users only those
 * of their branch and those that are open to all. Drivers and users with `read_only` may use none.
 */
export const mayTakeFrom = ({branch_id, company_id, security_level_id, read_only}: Person, store: Store) =>
  !read_only &&
  security_level_id !== 7 &&
  store.companyId === company_id &&
  (security_level_id < 4 || store.isOpenToAll || store.branchId === branch_id)
