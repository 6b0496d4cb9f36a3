import type {DotNumber} from '@/api-types/assets'
import type {
  BranchRecord,
  CompanyRecord,
  LocationRecord,
  OrganizationRecord,
  StateRecord,
} from '@/api-types/people'

import {table} from './table'

export const CORVANE = 1854
export const HUDSON = 4410
export const PINECREST = 5127

/** The last company has no settings for units, temperature and time zone. */
const COMPANIES = table<'id' | 'name' | 'unit' | 'temperature' | 'timezone'>(`
  id   | name                       | unit     | temperature | timezone
  1854 | Corvane Rentals            | imperial | F           | America/Chicago
  4410 | Hudson Valley Constructors | metric   | C           | America/New_York
  7031 | Plains Diesel Service      | imperial | F           | America/Chicago
  7032 | Ozark Hydraulics           | imperial | F           | America/Chicago
  5127 | Pinecrest Tree Service     |          |             |
`)

/** The first branch of a company is its home office. */
const BRANCHES = table<
  'id' | 'company' | 'name' | 'street' | 'city' | 'state' | 'zip' | 'latitude' | 'longitude' | 'kind'
>(`
  id | company | name              | street                | city          | state | zip   | latitude | longitude | kind
  1  | 1854    | Tulsa, OK         | 4815 E Pine St        | Tulsa         | OK    | 74115 | 36.1756  | -95.9237  |
  2  | 1854    | Oklahoma City, OK | 2900 SE 29th St       | Oklahoma City | OK    | 73129 | 35.4345  | -97.4627  |
  3  | 1854    | Wichita, KS       | 3350 N Broadway       | Wichita       | KS    | 67219 | 37.7427  | -97.3361  |
  4  | 1854    | Omaha, NE         | 10808 Sapp Bros Dr    | Omaha         | NE    | 68138 | 41.1766  | -96.1086  |
  5  | 1854    | Des Moines, IA    | 5200 NE 17th St       | Des Moines    | IA    | 50313 | 41.6537  | -93.5927  |
  6  | 1854    | Little Rock, AR   | 7600 Hamilton Dr      | Little Rock   | AR    | 72209 | 34.6737  | -92.3316  |
  7  | 1854    | Springfield, MO   | 2150 W Kearney St     | Springfield   | MO    | 65803 | 37.2396  | -93.3206  |
  8  | 1854    | Amarillo, TX      | 1700 SE 10th Ave      | Amarillo      | TX    | 79102 | 35.2045  | -101.8166 | closed
  21 | 4410    | Yonkers, NY       | 88 Saw Mill River Rd  | Yonkers       | NY    | 10701 | 40.9452  | -73.8797  |
  22 | 4410    | Poughkeepsie, NY  | 41 Dutchess Tpke      | Poughkeepsie  | NY    | 12603 | 41.7014  | -73.8906  |
  31 | 5127    | Main Yard         | 910 S Main St         | Joplin        | MO    | 64801 | 37.0799  | -94.5133  |
  41 | 7031    | Salina, KS        | 1420 N 9th St         | Salina        | KS    | 67401 | 38.8597  | -97.6119  | serves others
  42 | 7031    | Mobile Crew       | 1420 N 9th St         | Salina        | KS    | 67401 | 38.8597  | -97.6119  | serves others
  51 | 7032    | Joplin, MO        | 3307 E 7th St         | Joplin        | MO    | 64801 | 37.0849  | -94.4753  | serves others
`)

const GROUPS = ['Aerial crew', 'Bridge job', 'Shop spares']

/** Returns the groups into which a company sorts its machines. The smallest company has none. */
export const groupsOf = (company_id: number): OrganizationRecord[] =>
  company_id === PINECREST
    ? []
    : GROUPS.map((name, index) => ({organization_id: company_id * 10 + index, name, company_id}))

const STATES: Record<string, [id: number, name: string]> = {
  AR: [4, 'Arkansas'],
  IA: [15, 'Iowa'],
  KS: [16, 'Kansas'],
  MO: [25, 'Missouri'],
  NE: [27, 'Nebraska'],
  NY: [32, 'New York'],
  OK: [36, 'Oklahoma'],
  TX: [43, 'Texas'],
}

export function stateOf(abbreviation: string): StateRecord {
  const [state_id, name] = STATES[abbreviation]
  return {state_id, abbreviation, name}
}

type Place = Record<'id' | 'name' | 'street' | 'city' | 'state' | 'zip' | 'latitude' | 'longitude', string>

export const locationOf = ({
  id,
  name,
  street,
  city,
  state,
  zip,
  latitude,
  longitude,
}: Place): LocationRecord => ({
  location_id: Number(id),
  latitude: Number(latitude),
  longitude: Number(longitude),
  nickname: name,
  street_1: street,
  street_2: null,
  city,
  state: stateOf(state),
  state_id: stateOf(state).state_id,
  zip_code: zip,
  formatted_address: `${street}, ${city}, ${state} ${zip}`,
  description: null,
})

export type Company = CompanyRecord & {timezone: string}

export const createCompanies = (): Company[] =>
  COMPANIES.map(({id, name, unit, temperature, timezone}) => {
    const home = BRANCHES.find(branch => branch.company === id)!
    return {
      company_id: Number(id),
      name,
      i18n_locale: unit && 'en-US',
      i18n_unit: unit,
      i18n_temperature: temperature,
      timezone,
      home_office_location_id: Number(home.id),
      home_office_location: locationOf(home),
      white_label_application_id: Number(id) === CORVANE ? 1 : null,
      photo: '',
      ou_id: '',
      billing_location: {},
      billing_provider: {},
      hours_of_service_type: {},
      net_terms: {},
    }
  })

export const dotNumbersOf = ({company_id, name}: CompanyRecord): DotNumber[] =>
  [2_841_907, 3_118_204].map((dot_number, index) => ({
    dot_number_id: company_id * 10 + index,
    dot_number,
    description: name,
    company_id,
  }))

export type Branch = BranchRecord & {
  id: number
  company_id: number
  company: Company
  location: LocationRecord
}

export const createBranches = (companies: Map<number, Company>): Branch[] =>
  BRANCHES.map(({kind, ...row}) => {
    const branch_id = Number(row.id)
    const company = companies.get(Number(row.company))!
    return {
      id: branch_id,
      branch_id,
      name: row.name,
      abbreviation: row.city.slice(0, 3).toUpperCase(),
      description: '',
      active: kind !== 'closed',
      default_branch: company.home_office_location_id === branch_id,
      is_public_msp: kind === 'serves others',
      is_public_rsp: company.company_id === CORVANE,
      company_id: company.company_id,
      company,
      location_id: branch_id,
      location: locationOf(row),
      state_id: stateOf(row.state).state_id,
      state: stateOf(row.state),
      phone_number: `+1918555${1000 + branch_id * 7}`,
      sales_email: `sales.${branch_id}@ambrel.example`,
      service_email: `service.${branch_id}@ambrel.example`,
      users: [],
    }
  })
