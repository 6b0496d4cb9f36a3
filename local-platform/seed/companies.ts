export const CORVANE = 1854
export const HUDSON = 4410
export const PINECREST = 5127
const PLAINS_DIESEL = 7031
const OZARK_HYDRAULICS = 7032

const unset = {
  photo: '',
  ou_id: '',
  billing_location: {},
  billing_provider: {},
  billing_provider_id: null,
  external_billing_provider_id: null,
  hours_of_service_type: {},
  hours_of_service_type_id: null,
  net_terms: {},
  net_terms_id: null,
  owner_user_id: null,
  white_label_application: null,
  credit_limit: null,
  crm_entity_id: null,
  delivery_vendor: null,
  do_not_rent: null,
  dot_number: null,
  employer_identification_number: null,
  has_fleet: null,
  has_rentals: null,
  is_eligible_for_payouts: null,
  service_vendor: null,
  supply_vendor: null,
  xero_id: null,
}

const american = {
  i18n_locale: 'en-US',
  i18n_unit: 'imperial',
  i18n_temperature: 'F',
  timezone: 'America/Chicago',
}
const noSettings = {i18n_locale: '', i18n_unit: '', i18n_temperature: '', timezone: ''}

const STATES = {
  AR: [4, 'Arkansas'],
  IA: [15, 'Iowa'],
  KS: [16, 'Kansas'],
  MO: [25, 'Missouri'],
  NE: [27, 'Nebraska'],
  NY: [32, 'New York'],
  OK: [36, 'Oklahoma'],
  TX: [43, 'Texas'],
} as const

type StateCode = keyof typeof STATES

export function stateOf(abbreviation: StateCode) {
  const [state_id, name] = STATES[abbreviation]
  return {state_id, abbreviation, name}
}

type Place = {street: string; city: string; state: StateCode; zip: string; at: readonly [number, number]}

export function locationOf(location_id: number, {street, city, state, zip, at}: Place, nickname: string) {
  return {
    location_id,
    latitude: at[0],
    longitude: at[1],
    street_1: street,
    street_2: null,
    city,
    state: stateOf(state),
    state_id: stateOf(state).state_id,
    zip_code: zip,
    nickname,
    formatted_address: `${street}, ${city}, ${state} ${zip}`,
    description: null,
    company_id: null,
    user_id: null,
    location_type_id: null,
    needs_review: null,
    source: null,
  }
}

/** Every branch: its company, its place, and what it is to others. The first of a company is its home office. */
const BRANCHES: [
  id: number,
  company: number,
  name: string,
  place: Place,
  kind?: 'closed' | 'serves others',
][] = [
  [
    1,
    CORVANE,
    'Tulsa, OK',
    {street: '4815 E Pine St', city: 'Tulsa', state: 'OK', zip: '74115', at: [36.1756, -95.9237]},
  ],
  [
    2,
    CORVANE,
    'Oklahoma City, OK',
    {street: '2900 SE 29th St', city: 'Oklahoma City', state: 'OK', zip: '73129', at: [35.4345, -97.4627]},
  ],
  [
    3,
    CORVANE,
    'Wichita, KS',
    {street: '3350 N Broadway', city: 'Wichita', state: 'KS', zip: '67219', at: [37.7427, -97.3361]},
  ],
  [
    4,
    CORVANE,
    'Omaha, NE',
    {street: '10808 Sapp Brothers Dr', city: 'Omaha', state: 'NE', zip: '68138', at: [41.1766, -96.1086]},
  ],
  [
    5,
    CORVANE,
    'Des Moines, IA',
    {street: '5200 NE 17th St', city: 'Des Moines', state: 'IA', zip: '50313', at: [41.6537, -93.5927]},
  ],
  [
    6,
    CORVANE,
    'Little Rock, AR',
    {
      street: '7600 Scott Hamilton Dr',
      city: 'Little Rock',
      state: 'AR',
      zip: '72209',
      at: [34.6737, -92.3316],
    },
  ],
  [
    7,
    CORVANE,
    'Springfield, MO',
    {street: '2150 W Kearney St', city: 'Springfield', state: 'MO', zip: '65803', at: [37.2396, -93.3206]},
  ],
  [
    8,
    CORVANE,
    'Amarillo, TX',
    {street: '1700 SE 10th Ave', city: 'Amarillo', state: 'TX', zip: '79102', at: [35.2045, -101.8166]},
    'closed',
  ],
  [
    21,
    HUDSON,
    'Yonkers, NY',
    {street: '88 Saw Mill River Rd', city: 'Yonkers', state: 'NY', zip: '10701', at: [40.9452, -73.8797]},
  ],
  [
    22,
    HUDSON,
    'Poughkeepsie, NY',
    {street: '41 Dutchess Tpke', city: 'Poughkeepsie', state: 'NY', zip: '12603', at: [41.7014, -73.8906]},
  ],
  [
    31,
    PINECREST,
    'Main Yard',
    {street: '910 S Main St', city: 'Joplin', state: 'MO', zip: '64801', at: [37.0799, -94.5133]},
  ],
  [
    41,
    PLAINS_DIESEL,
    'Salina, KS',
    {street: '1420 N 9th St', city: 'Salina', state: 'KS', zip: '67401', at: [38.8597, -97.6119]},
    'serves others',
  ],
  [
    42,
    PLAINS_DIESEL,
    'Mobile Crew',
    {street: '1420 N 9th St', city: 'Salina', state: 'KS', zip: '67401', at: [38.8597, -97.6119]},
    'serves others',
  ],
  [
    51,
    OZARK_HYDRAULICS,
    'Joplin, MO',
    {street: '3307 E 7th St', city: 'Joplin', state: 'MO', zip: '64801', at: [37.0849, -94.4753]},
    'serves others',
  ],
]

const COMPANIES = [
  {company_id: CORVANE, name: 'Corvane Rentals', ...american, white_label_application_id: 1},
  {
    company_id: HUDSON,
    name: 'Hudson Valley Constructors',
    i18n_locale: 'en-US',
    i18n_unit: 'metric',
    i18n_temperature: 'C',
    timezone: 'America/New_York',
    white_label_application_id: null,
  },
  {company_id: PINECREST, name: 'Pinecrest Tree Service', ...noSettings, white_label_application_id: null},
  {company_id: PLAINS_DIESEL, name: 'Plains Diesel Service', ...american, white_label_application_id: null},
  {company_id: OZARK_HYDRAULICS, name: 'Ozark Hydraulics', ...american, white_label_application_id: null},
]

export function createCompanies() {
  return COMPANIES.map(company => {
    const [branchId, , name, place] = BRANCHES.find(([, owner]) => owner === company.company_id)!
    return {
      ...unset,
      ...company,
      home_office_location_id: branchId,
      home_office_location: locationOf(branchId, place, name),
    }
  })
}

export type Company = ReturnType<typeof createCompanies>[number]

export function createBranches(companies: Map<number, Company>) {
  return BRANCHES.map(([branch_id, company_id, name, place, kind]) => ({
    id: branch_id,
    branch_id,
    name,
    abbreviation: place.city.slice(0, 3).toUpperCase(),
    description: '',
    active: kind !== 'closed',
    default_branch: companies.get(company_id)!.home_office_location_id === branch_id,
    is_public_msp: kind === 'serves others',
    is_public_rsp: company_id === CORVANE,
    company_id,
    company: companies.get(company_id)!,
    location_id: branch_id,
    location: locationOf(branch_id, place, name),
    state_id: stateOf(place.state).state_id,
    state: stateOf(place.state),
    phone_number: `+1918555${String(1000 + branch_id * 7)}`,
    sales_email: `sales.${branch_id}@ambrel.example`,
    service_email: `service.${branch_id}@ambrel.example`,
    account_rep: null,
    account_rep_user_id: null,
    users: [],
  }))
}

export type Branch = ReturnType<typeof createBranches>[number]
