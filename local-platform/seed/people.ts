import type {AuthUser, UserRecord} from '@/api-types/people'

import type {Branch, Company} from './companies'
import {table} from './table'

/**
 * All users. The sign-in page offers those with a role, and shows the role. Security levels: 1 administrator, 2
 * manager, 4 sales, 5 user, 6 operations, 7 driver. Users with the right `prices` may see what machines cost.
 */
const PEOPLE = table<'id' | 'name' | 'role' | 'branch' | 'level' | 'rights' | 'timezone'>(`
  id  | name             | role                                   | branch | level | rights    | timezone
  101 | Marcus Oyelaran  | Mechanic in Tulsa                      | 1      | 5     |           |
  102 | Dana Whitfield   | Fleet manager                          | 1      | 2     | prices    |
  103 | Luis Ortega      | Rental desk in Wichita                 | 3      | 6     |           |
  104 | Grace Tran       | Mechanic in Omaha                      | 4      | 5     |           |
  105 | Hannah Brandt    | Sales, may only read                   | 1      | 4     | read only |
  106 | Ben Kowalski     | Delivery driver                        | 1      | 7     |           |
  107 | Priya Raman      | Administrator                          | 1      | 1     | prices    |
  111 | Tyrell Banks     |                                        | 1      | 5     |           |
  112 | Joanne Pruitt    |                                        | 1      | 5     |           |
  113 | Sam Whitehorse   |                                        | 2      | 5     |           |
  114 | Eddie Marsh      |                                        | 2      | 5     |           |
  115 | Carla Nuñez      |                                        | 3      | 5     |           |
  116 | Walt Jensen      |                                        | 4      | 5     |           |
  117 | Aisha Bello      |                                        | 5      | 5     |           |
  118 | Cody Larkin      |                                        | 6      | 5     |           |
  119 | Megan O'Dell     |                                        | 7      | 5     |           |
  201 | Owen Castellano  | Site supervisor, New York and metric   | 21     | 2     | prices    | America/New_York
  202 | Naomi Feld       | Mechanic, on the clock by work order   | 22     | 5     |           | America/New_York
  301 | Ruth Ellery      | Owner, company without settings        | 31     | 2     | prices    |
`)

export const createRoles = () =>
  new Map(PEOPLE.filter(({role}) => role).map(({id, role}) => [Number(id), role]))

export type Person = AuthUser & {company: Company; branch: Branch; security_level_id: number}

/** Returns the short record of a user that other records contain. */
export const mention = ({
  user_id,
  first_name,
  last_name,
  email_address,
  company_id,
}: AuthUser): UserRecord => ({
  user_id,
  first_name,
  last_name,
  email_address,
  company_id,
})

export const createUsers = (branches: Map<number, Branch>): Person[] =>
  PEOPLE.map(({id, name, branch: branchId, level, rights, timezone}) => {
    const [first_name, last_name] = name.split(' ')
    const branch = branches.get(Number(branchId))!
    return {
      user_id: Number(id),
      company_id: branch.company_id,
      company: branch.company,
      first_name,
      middle_name: null,
      last_name,
      email_address: `${first_name}.${last_name}@ambrel.example`.toLowerCase(),
      phone_number: `+1918555${2000 + Number(id)}`,
      timezone,
      preferred_landing_page: '',
      branch_id: branch.branch_id,
      branch,
      security_level_id: Number(level),
      user_type_id: 1,
      read_only: rights === 'read only',
      deleted: false,
      sms_opted_out: false,
      can_access_camera: true,
      can_create_asset_financial_records: rights === 'prices',
      can_read_asset_financial_records: rights === 'prices',
      can_rent: true,
      ambrel_device_push_id: null,
    }
  })
