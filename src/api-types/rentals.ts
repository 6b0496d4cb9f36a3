import type {AssetRecord, EquipmentClass} from './assets'
import type {RENTAL_PROTECTION_PLAN_ID, RENTAL_STATUS_ID, RENTAL_TYPE_ID} from './ids'
import type {RentalSummary} from './orders'
import type {LocationRecord} from './people'

/** Rentals, each of one machine. */

export type Rental = RentalSummary & {
  rental_status_id: RENTAL_STATUS_ID
  rental_type_id: RENTAL_TYPE_ID
  start_date: string
  end_date: string | null
  off_rent_date_requested?: string | null
  off_rent_note?: string | null
  order_id?: number
  equipment_id?: number | null
  /** The rented asset; missing until one is chosen. */
  equipment?: AssetRecord | null
  equipment_class_id?: number
  equipment_class?: EquipmentClass | null
  current_location?: LocationRecord | null
  /** The job site is the location without an `end_date`. */
  location_assignments?: {location: LocationRecord & {end_date?: string | null}}[]
  price_per_hour?: number | null
  price_per_day?: number | null
  price_per_week?: number | null
  price_per_month?: number | null
  rental_protection_plan_id?: RENTAL_PROTECTION_PLAN_ID
  rental_protection_plan?: {
    rental_protection_plan_id: RENTAL_PROTECTION_PLAN_ID
    name: string
    /** From 0 to 1. */
    percent: number
  }
  delivery_required?: boolean
  drop_off_delivery_required?: boolean
  return_delivery_required?: boolean
  delivery_instructions?: string | null
  delivery_charge?: number
  return_charge?: number
  job_description?: string | null
  rental_notes?: unknown
  taxable?: boolean
  vendor?: string | null
  /** The photo's address, added when the record arrives. If there is `equipment`, it is there instead. */
  _photoUrl?: string
  /** For a quick rental: when others have the asset. A screen adds this. */
  assetSchedule?: AssetReservation[]
}

/** A time when a quick rental's asset is taken. */
export type AssetReservation = {start_date: string; end_date: string; company_name?: string}
