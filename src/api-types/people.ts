/**
 * Companies, branches, places and people.
 * Fields with a question mark may be missing: most requests name the fields that they want in a mask.
 */

export type StateRecord = {state_id: number; name: string; abbreviation: string}

export type Coordinates = {latitude: number; longitude: number}

export type LocationRecord = Coordinates & {
  location_id: number
  nickname?: string | null
  description?: string | null
  formatted_address?: string | null
  street_1?: string | null
  street_2?: string | null
  city?: string | null
  state?: StateRecord | null
  state_id?: number | null
  zip_code?: string | null
  company_id?: number | null
  user_id?: number | null
  location_type_id?: number | null
  needs_review?: boolean | null
  source?: unknown
}

/** If a company hasn't made a setting, it arrives as an empty record. A missing text arrives as an empty text. */
export type CompanyRecord = {
  company_id: number
  name: string
  home_office_location?: LocationRecord | null
  home_office_location_id?: number | null
  i18n_locale?: string
  i18n_unit?: string
  i18n_temperature?: string
  timezone?: string
  photo?: string
  ou_id?: string
  billing_location?: object
  billing_provider?: object
  hours_of_service_type?: object
  net_terms?: object
  billing_provider_id?: number | null
  external_billing_provider_id?: number | null
  hours_of_service_type_id?: number | null
  net_terms_id?: number | null
  owner_user_id?: number | null
  white_label_application_id?: number | null
  credit_limit?: unknown
  crm_entity_id?: unknown
  delivery_vendor?: unknown
  do_not_rent?: unknown
  dot_number?: unknown
  employer_identification_number?: unknown
  has_fleet?: unknown
  has_rentals?: unknown
  is_eligible_for_payouts?: unknown
  service_vendor?: unknown
  supply_vendor?: unknown
  white_label_application?: unknown
  xero_id?: unknown
}

export type BranchRecord = {
  branch_id: number
  name: string
  /** Equal to `branch_id`; the masks of work orders leave it out. */
  id?: number
  abbreviation?: string
  description?: string
  active?: boolean
  default_branch?: boolean
  is_public_msp?: boolean
  is_public_rsp?: boolean
  company_id?: number
  company?: CompanyRecord | null
  location_id?: number
  location?: LocationRecord | null
  state_id?: number
  state?: StateRecord | null
  phone_number?: string
  sales_email?: string
  service_email?: string
  account_rep?: unknown
  account_rep_user_id?: number | null
  users?: UserRecord[]
}

export type MarketRecord = {
  market_id: number
  name: string
  phone_number: string
  active: boolean
  state: StateRecord
  account_rep: unknown
  account_rep_user_id: number | null
}

export type OrganizationRecord = {organization_id: number; name: string; company_id: number}

type GeofenceColor = {color: string; opacity: number}

export type GeofenceRecord = {
  geofence_id: number
  geofence_type_id?: number
  company_id?: number
  name: string
  geojson?: {
    name?: string
    /** Missing or without coordinates if the geofence has a name, but hasn't been drawn yet. */
    geometry?: {type: string; coordinates?: [longitude: number, latitude: number][][] | null} | null
    properties?: {fill: GeofenceColor; stroke: GeofenceColor} | null
  }
}

export type UserRecord = {
  user_id: number
  first_name: string
  last_name: string
  /** Equal to `user_id`; only lists of a company's users have it. */
  id?: number
  middle_name?: string | null
  company_id?: number
  company?: CompanyRecord | null
  email_address?: string
  phone_number?: string
  cell_phone_number?: string | null
  employee_id?: string | null
  keypad_code?: unknown
  zip_code?: string | null
  xero_salesperson_account_code?: string | null
  timezone?: string
  preferred_landing_page?: string
  branch_id?: number | null
  branch?: BranchRecord | null
  location?: unknown
  security_level_id?: number
  user_type_id?: number
  read_only?: boolean
  deleted?: boolean
  sms_opted_out?: boolean
  can_access_camera?: boolean
  can_create_asset_financial_records?: boolean
  can_read_asset_financial_records?: boolean
  can_rent?: boolean
}

/** The signed-in user, as the user endpoint sends the record. */
export type AuthUser = UserRecord & {
  company_id: number
  company: CompanyRecord
  email_address: string
  ambrel_device_push_id?: string | null
  /** True in a mimicry session: someone of the platform's staff acts as this user. */
  _spoofed?: boolean
}

/** The platform's web product writes these preferences. That's why their names aren't in snake case. */
export type ViewPreferences = {
  assetCardSize?: string
  assetList?: Partial<
    Record<
      | 'showAttachments'
      | 'showBuckets'
      | 'showEquipment'
      | 'showPeople'
      | 'showRentals'
      | 'showSmallTools'
      | 'showTrailers'
      | 'showVehicles',
      boolean
    >
  >
  defaultBranchIds?: number[]
  defaultOrganizationIds?: number[]
  hideDetails?: boolean
  locationDataType?: string
  locationMap?: {
    mapTechnology?: string
    mapTopography?: string
    showGeofences?: boolean
    showTraffic?: boolean
    staticIcons?: boolean
  }
  managedAssets?: {MSP?: boolean; TSP?: boolean}
  showMarkerLabels?: boolean
  topography?: string
  tripMap?: {mapTopography?: string; showGeofences?: boolean}
  viewSettings?: {assetList?: unknown[]; locationMap?: unknown[]; tripMap?: unknown[]}
  workOrdersMap?: {showBranches?: boolean; showGeofences?: boolean}
}

export type UserViewSettings = {
  application_user_preference_id: number
  user_id: number
  client_application: {client_application_id: number; name: string | null}
  preferences: ViewPreferences
}

export type CompanyRentalPreferences = {
  enable_external_equipment_rentals: boolean
  enable_external_vehicle_rentals: boolean
  enable_internal_equipment_rentals: boolean
  enable_internal_vehicle_rentals: boolean
  require_external_rental_inspection: boolean
  require_internal_rental_inspection: boolean
  require_make_ready_inspection: boolean
  require_photo_for_failed_tasks: boolean
  external_rental_inspection_task_list: unknown[]
  internal_rental_inspection_task_list: unknown[]
  make_ready_inspection_task_list: unknown[]
}

export type ServiceDocumentation = {
  company_service_documentation_id: number
  company_id: number
  date_updated: string
  documentation_markdown: string
}
