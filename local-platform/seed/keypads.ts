import type {CompanyKeypadCode, KeypadCodeAssignment} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'

import type {Asset} from './assets'
import {CORVANE, HUDSON, PINECREST} from './companies'
import {mention, type Person} from './people'
import {daysAgo} from './random'
import {table} from './table'

export const PENDING = 1
export const ADDED = 2
export const PENDING_DELETION = 3

const STATUSES: Record<number, string> = {
  [PENDING]: 'Pending',
  [ADDED]: 'Added',
  [PENDING_DELETION]: 'Pending Deletion',
}

/** The door codes of each company. Each has a name or belongs to a user. With neither, it is a factory code. */
const CODES = table<'id' | 'company' | 'name' | 'user' | 'code'>(`
  id | company | name          | user | code
  1  | 1854    | Yard crew     |      | 4071
  2  | 1854    | Service truck |      | 2290
  3  | 1854    |               | 101  | 8816
  4  | 1854    |               | 113  | 5530
  5  | 1854    | Wash bay      |      | 1905
  6  | 1854    |               |      | 0000
  11 | 4410    | Night shift   |      | 7714
  12 | 4410    |               | 201  | 3162
  13 | 4410    | Subcontractor |      | 6048
  21 | 5127    | Everybody     |      | 1234
`)

export type Assignment = KeypadCodeAssignment & {rental_id: number | null}

type Depot = {
  assets: Map<number, Asset>
  users: Map<number, Person>
  rentals: Map<number, Rental>
  newId: (kind: string) => number
}

export const assignmentStatus = (id: number) => ({
  keypad_code_assignment_status_id: id,
  keypad_code_assignment_status: {
    keypad_code_assignment_status_id: id,
    name: STATUSES[id],
    date_created: daysAgo(900),
  },
})

export const assign = (
  {keypad_code_id: _, ...code}: CompanyKeypadCode,
  {keypad}: Asset,
  rental_id: number | null,
  newId: (kind: string) => number,
): Assignment => ({
  ...code,
  ...assignmentStatus(PENDING),
  keypad_code_assignment_id: newId('keypad code assignment'),
  keypad_id: keypad!.keypad_id,
  keypad: keypad!,
  rental_id,
  start_date: new Date().toISOString(),
  end_date: null,
  date_created: new Date().toISOString(),
})

/** Creates keypads with codes for some machines. While a machine is on rent, its codes belong to the rental. */
export function createKeypads({assets, users, rentals, newId}: Depot) {
  const codes = new Map<number, CompanyKeypadCode[]>([CORVANE, HUDSON, PINECREST].map(id => [id, []]))
  for (const {id, company, name, user, code} of CODES) {
    const keypad_code_id = Number(id)
    const owner = users.get(Number(user))
    codes.get(Number(company))!.push({
      keypad_code_id,
      keypad_code: {keypad_code_id, code, is_reserved: false, date_created: daysAgo(300)},
      name: name || null,
      user_id: owner?.user_id ?? null,
      user: owner ? mention(owner) : null,
      is_local_code: !name && !owner,
    })
  }

  const assignments = new Map<number, Assignment>()
  for (const asset of assets.values()) {
    const {asset_id, asset_type_id, company_id, tracker_id} = asset
    if (asset_type_id !== 1 || !tracker_id || asset_id % 3 !== 0) continue
    asset.keypad = {
      keypad_id: asset_id,
      asset_id,
      serial_number: `KP${asset_id}`,
      date_created: daysAgo(400),
    }
    const renter = rentals.get(asset.rental_id ?? 0)?.order?.purchase_order?.company_id
    const [first, second] = codes.get(renter ?? company_id) ?? []
    for (const [code, status] of [
      [first, ADDED],
      [second, asset_id % 2 ? PENDING : ADDED],
    ] as const) {
      if (!code) continue
      const assignment = assign(code, asset, asset.rental_id ?? null, newId)
      assignments.set(assignment.keypad_code_assignment_id, {...assignment, ...assignmentStatus(status)})
    }
  }
  return {codes, assignments}
}

export type Keypads = ReturnType<typeof createKeypads>

/** Updates the codes of a machine's keypad: activates the new codes, and deletes those that are marked for deletion. */
export function settleKeypad({assignments}: Keypads, assetId: number) {
  for (const [id, assignment] of assignments) {
    if (assignment.keypad.asset_id !== assetId) continue
    const {keypad_code_assignment_status_id: status} = assignment
    if (status === PENDING) Object.assign(assignment, assignmentStatus(ADDED))
    if (status === PENDING_DELETION) assignments.delete(id)
  }
}
