import type {ASSET_TYPE_ID} from './ids'
import type {PhotoRecord, RentalSummary} from './orders'
import type {
  BranchRecord,
  CompanyRecord,
  Coordinates,
  GeofenceRecord,
  OrganizationRecord,
  StateRecord,
  UserRecord,
} from './people'

/** Assets, their live status, and what the catalogue and the trackers know of them. */

export type EquipmentMake = {equipment_make_id: number; name: string | null}

export type EquipmentModel = {
  equipment_model_id: number
  name: string | null
  /** The name of the make. If a mask asks for it, a record. */
  make?: string | {name: string}
  equipment_make?: EquipmentMake | null
  equipment_classes?: EquipmentClass[]
}

export type EquipmentClass = {
  equipment_class_id: number
  name: string
  description?: string
  category_id?: number
  category?: EquipmentCategory | null
  company_id?: number | null
  deleted?: boolean
  photo?: PhotoRecord | null
  photo_id?: number
}

export type EquipmentCategory = {
  category_id: number
  name: string | null
  singular_name?: string | null
  canonical_name?: string | null
  description?: string | null
  image?: string | null
  active?: boolean | null
  parent_category_id?: number | null
  categories?: EquipmentCategory[]
  subcategory_count?: number | null
  rentable_classes_count?: number | null
  sort_index?: number | null
  company_id?: number
  date_deactivated?: string | null
  layout_script?: unknown
}

export type TrackerRecord = {
  tracker_id: number
  device_serial?: string
  tracker_type?: {name: string} | null
  /** The asset on which the tracker is installed. */
  asset?: Pick<AssetRecord, 'asset_id' | 'custom_name'> | null
}

export type AssetRecord = {
  asset_id: number
  asset_type_id?: ASSET_TYPE_ID
  custom_name: string
  name?: string | null
  description?: string | null
  company_id?: number
  company?: CompanyRecord | null
  make?: EquipmentMake | null
  equipment_make_id?: number
  model?: string | null
  equipment_model?: EquipmentModel | null
  equipment_model_id?: number
  equipment_class?: EquipmentClass | null
  equipment_class_id?: number
  category?: EquipmentCategory | null
  year?: number | null
  serial_number?: string | null
  vin?: string | null
  placed_in_service?: string | null
  date_created?: string
  deleted?: boolean
  photo?: PhotoRecord | null
  photo_id?: number
  diagnostic_codes?: unknown[]
  driver_name?: string | null
  inventory_branch_id?: number | null
  inventory_branch?: BranchRecord | null
  service_branch_id?: number | null
  service_branch?: BranchRecord | null
  rental_branch_id?: number | null
  rental_branch?: BranchRecord | null
  branch_id?: number | null
  service_company_id?: number | null
  keypad?: KeypadRecord | null
  tracker?: TrackerRecord | null
  tracker_id?: number | null
  camera_id?: number | null
  dot_number?: Pick<DotNumber, 'dot_number' | 'dot_number_id'> | null
  engine_specification?: {
    asset_engine_specification_id: number
    asset_id: number
    engine_make: {engine_make_id: number; engine_make_name: string} | null
    engine_make_id: number | null
    engine_model_name: string | null
    engine_serial_number: string | null
  } | null
  price_per_hour?: number | null
  maintenance_group?: unknown
  maintenance_group_id?: number | null
  asset_tags?: {tag_id: number}[]
  geofences?: GeofenceRecord[]
  organizations_assets?: (Pick<OrganizationRecord, 'organization_id'> & Partial<OrganizationRecord>)[]
  asset_status?: AssetStatusRecord | null
  /** A vehicle has a `vehicle_id`, any other asset an `equipment_id` with its record. */
  vehicle_id?: number | null
  equipment_id?: number | null
  equipment?: {custom_name?: string | null; serial_number?: string | null; description?: string | null} | null
  location?: Coordinates | null
  /** "#" and six hexadecimal digits. */
  marker_color?: string | null
  inventory_status?: string | null

  /** Set while the asset is on rent. `isTypeRental` and `start_date` come only from the record of the rental. */
  rental_id?: number | null
  isTypeRental?: boolean
  start_date?: string | null
  /** The current rental, or the last one. */
  latest_rental?: RentalSummary | null
  /** Whether the user's company services the asset for another company. */
  isMsp?: boolean
  /** Added when the record arrives: the photo's address, and whether another company owns the asset. */
  _photoUrl?: string
  _isTSPOwned?: boolean
}

/** The live state of an asset. */
export type AssetStatusRecord = {
  asset_id: number
  engine_active?: boolean
  speed?: number | null
  /** Heading in degrees. */
  direction?: number | null
  location?: Coordinates | null
  street?: string | null
  city?: string | null
  state?: StateRecord | null
  geofences?: GeofenceRecord[]
  hours?: number | null
  odometer?: number | null
  driver_name?: string | null
  /** The display name of a status of `ASSET_INVENTORY_STATUS_ID`. */
  asset_inventory_status?: string | null
  average_fuel_economy?: number | null
  /** Percent. */
  fuel_level?: number | null
  battery_voltage?: number | null
  /** Degrees Fahrenheit. */
  coolant_temperature?: number | null
  engine_oil_temperature?: number | null
  /** Pounds per square inch. */
  engine_oil_pressure?: number | null
  engine_rpm?: number | null
  is_being_hauled?: boolean
  is_being_hauled_timestamp?: string | null
  is_ble_node?: boolean
  ble_low_battery?: boolean
  unplugged?: boolean
  unplugged_timestamp?: string | null
  start_idle_timestamp?: string | null
  last_checkin_timestamp?: string | null
  last_engine_on_timestamp?: string | null
  last_engine_off_timestamp?: string | null
  last_trip_end_timestamp?: string | null
  out_of_lock_timestamp?: string | null
  modified_at?: string | null
  /** Texts such as "ok". */
  diesel_particles_filter_regen_status?: string | null
  emergency_air_status?: string | null
  service_brakes_status?: string | null
  stop_lamp_power_status?: string | null
  tpms_high_pressure_status?: string | null
  tpms_high_temperature_status?: string | null
  tpms_low_pressure_status?: string | null
}

export type Warranty = {
  warranty_id: number
  company_id: number
  description: string
  note: string
  warranty_documents: WarrantyDocument[]
  warranty_items: WarrantyItem[]
}

/** Limits a warranty by time, by usage or by both. A missing limit has the unit 0 and no value. */
export type WarrantyItem = {
  warranty_item_id: number
  warranty_id: number
  description: string
  time_unit_id: number
  time_value: number | null
  usage_unit_id: number
  usage_value: number | null
  /** Only on the warranty of an asset: the end of its cover. */
  end_date?: string
  end_time?: number | null
  end_distance?: number | null
}

export type WarrantyDocument = {warranty_document_id: number; warranty_id: number; url: string}

export type AssetPurchaseHistory = {
  purchase_history_id: number
  asset_id: number
  invoice_purchase_date: string | null
  purchase_price: number | null
  /** The original equipment cost. It is used if the price is missing. */
  oec: number | null
}

export type DotNumber = {
  dot_number_id: number
  dot_number: number
  description: string
  company_id: number
}

type TrackerReading<Value = number> = {
  /** "Healthy", "Unstable", "Poor" and the like. */
  status: string | null
  value: Value | null
  timestamp: string | null
  /** A sentence that the server writes. */
  description: string | null
}

export type TrackerHealth = {
  tracker_installation_date: string
  asset_battery: TrackerReading
  cellular_connection: TrackerReading
  tracker_battery: TrackerReading
  time_since_last_message: TrackerReading<string>
  stale_gps: TrackerReading & {
    gps_accuracy: number
    gps_location: Coordinates
    gps_timestamp: string
    satellite_timestamp: string
    satellites: number
  }
}

export type KeypadRecord = {keypad_id: number; asset_id: number; serial_number: string; date_created: string}

export type KeypadCode = {keypad_code_id: number; code: string; is_reserved: boolean; date_created: string}

/** A keypad code of a company. It belongs to one user, or to nobody. */
export type CompanyKeypadCode = {
  keypad_code_id: number
  keypad_code: KeypadCode
  name?: string | null
  user_id?: number | null
  user?: Pick<UserRecord, 'first_name' | 'last_name'> | null
  is_local_code?: boolean | null
}

/** A code put on the keypad of an asset, or of the assets of a rental. */
export type KeypadCodeAssignment = Omit<CompanyKeypadCode, 'keypad_code_id'> & {
  keypad_code_assignment_id: number
  keypad_id: number
  keypad: KeypadRecord
  keypad_code_assignment_status_id: number
  keypad_code_assignment_status: {
    keypad_code_assignment_status_id: number
    name: string
    date_created: string
  }
  start_date: string
  end_date: string | null
  date_created: string
}

/** One use of an asset's keypad. */
export type KeypadEntry = {
  asset_keypad_entry_id: number
  asset_id: number
  tracker_id: number
  keypad_code: string
  company_keypad_code: unknown
  is_successful: boolean
  source: string
  date_created: string
  keypad_timestamp: string
  keypad_code_assignment: KeypadCodeAssignment
}

/** One day of an asset's use. */
export type AssetTimecard = {
  /** A day of the company's time zone: "2027-01-31". */
  date: string
  /** Seconds. */
  on_time: number
  /** Miles. */
  distance: number
  trip_count?: number | null
}

/** A trouble code that an asset's tracker has reported. */
export type DiagnosticCodeRecord = {
  tracking_diagnostic_codes_id: number
  asset_id: number
  code: string
  /** Missing while the code is active. */
  cleared?: string | null
  level: number
  module_identifier?: unknown
  failure_mode_identifier?: {failure_mode_identifier: number; description: string} | null
  suspect_parameter_number?: {suspect_parameter_number: number; description: string} | null
  obd_dtc_code?: {obd_dtc_code: number; description: string} | null
  report_timestamp: string
  last_seen: string
  vendor_timestamp: string
  tracking_event?: unknown
}
