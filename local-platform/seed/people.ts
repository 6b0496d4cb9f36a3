import {type Branch, type Company, CORVANE, HUDSON, PINECREST} from './companies'

const ADMINISTRATOR = 1
const MANAGER = 2
const SALES = 4
const USER = 5
const OPERATIONS = 6
const DRIVER = 7

const READ_ONLY = {read_only: true}
const NO_PRICES = {can_read_asset_financial_records: false, can_create_asset_financial_records: false}

/** Who can sign in, and what makes them different. The first of each company is its usual example. */
const PEOPLE: [
  id: number,
  name: string,
  role: string,
  company: number,
  branch: number,
  level: number,
  rights?: object,
][] = [
  [101, 'Marcus Oyelaran', 'Mechanic in Tulsa', CORVANE, 1, USER, NO_PRICES],
  [102, 'Dana Whitfield', 'Fleet manager', CORVANE, 1, MANAGER],
  [103, 'Luis Ortega', 'Rental desk in Wichita', CORVANE, 3, OPERATIONS, NO_PRICES],
  [104, 'Grace Tran', 'Mechanic in Omaha', CORVANE, 4, USER, NO_PRICES],
  [105, 'Hannah Brandt', 'Sales, may only read', CORVANE, 1, SALES, {...READ_ONLY, ...NO_PRICES}],
  [106, 'Ben Kowalski', 'Delivery driver', CORVANE, 1, DRIVER, NO_PRICES],
  [107, 'Priya Raman', 'Administrator', CORVANE, 1, ADMINISTRATOR],
  [
    201,
    'Owen Castellano',
    'Site supervisor, New York, metric units',
    HUDSON,
    21,
    MANAGER,
    {timezone: 'America/New_York'},
  ],
  [
    202,
    'Naomi Feld',
    'Mechanic, time only on work orders',
    HUDSON,
    22,
    USER,
    {timezone: 'America/New_York', ...NO_PRICES},
  ],
  [301, 'Ruth Ellery', 'Owner, company without settings', PINECREST, 31, MANAGER],
]

export const createRoles = () => new Map(PEOPLE.map(([id, , role]) => [id, role]))

export function createUsers(companies: Map<number, Company>, branches: Map<number, Branch>) {
  return PEOPLE.map(([user_id, name, , company_id, branch_id, security_level_id, rights]) => {
    const [first_name, last_name] = name.split(' ')
    return {
      user_id,
      company_id,
      company: companies.get(company_id)!,
      first_name,
      middle_name: null,
      last_name,
      email_address: `${first_name}.${last_name}@ambrel.example`.toLowerCase(),
      phone_number: `+1918555${String(2000 + user_id)}`,
      cell_phone_number: null,
      employee_id: null,
      zip_code: null,
      keypad_code: null,
      xero_salesperson_account_code: null,
      timezone: '',
      preferred_landing_page: '',
      branch_id,
      branch: branches.get(branch_id)!,
      location: null,
      security_level_id,
      user_type_id: 1,
      read_only: false,
      deleted: false,
      sms_opted_out: false,
      can_access_camera: true,
      can_create_asset_financial_records: true,
      can_read_asset_financial_records: true,
      can_rent: true,
      ambrel_device_push_id: null as string | null,
      ...rights,
    }
  })
}

export type Person = ReturnType<typeof createUsers>[number]
