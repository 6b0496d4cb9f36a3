import type {AssetRecord, EquipmentClass, PhotoRecord} from './assets'
import type {
  DELIVERY_FACILITATOR_TYPE_ID,
  DELIVERY_STATUS_ID,
  RENTAL_PROTECTION_PLAN_ID,
  RENTAL_STATUS_ID,
  RENTAL_TYPE_ID,
} from './ids'
import type {CompanyRecord, LocationRecord, UserRecord} from './people'

/** Rentals with their orders and deliveries. */

export type Rental = {
  rental_id: number
  rental_status_id: RENTAL_STATUS_ID
  rental_status?: {rental_status_id: RENTAL_STATUS_ID; name: string}
  rental_type_id: RENTAL_TYPE_ID
  start_date: string
  end_date: string | null
  off_rent_date_requested?: string | null
  off_rent_note?: string | null
  order_id?: number
  order?: OrderRecord | null
  equipment_id?: number | null
  /** The rented asset; missing until one is chosen. */
  equipment?: AssetRecord | null
  equipment_assignments?: {drop_off_delivery_id?: number | null; return_delivery_id?: number | null}[]
  equipment_class_id?: number
  equipment_class?: EquipmentClass | null
  current_location?: LocationRecord | null
  /** The job site is the one whose location has no `end_date`. */
  location_assignments?: {location: LocationRecord & {end_date?: string | null}}[]
  price_per_hour?: number | null
  price_per_day?: number | null
  price_per_week?: number | null
  price_per_month?: number | null
  rental_protection_plan_id?: RENTAL_PROTECTION_PLAN_ID
  rental_protection_plan?: {
    rental_protection_plan_id: RENTAL_PROTECTION_PLAN_ID
    name: string
    /** A fraction of one. */
    percent: number
  }
  delivery_required?: boolean
  drop_off_delivery_required?: boolean
  return_delivery_required?: boolean
  delivery_instructions?: string | null
  delivery_charge?: number
  return_charge?: number
  drop_off_delivery_id?: number | null
  drop_off_delivery?: DeliveryRecord | null
  return_delivery_id?: number | null
  return_delivery?: DeliveryRecord | null
  job_description?: string | null
  rental_notes?: unknown
  taxable?: boolean
  vendor?: string | null
  /** Worked out when the record arrives, while no equipment holds it. */
  _photoUrl?: string
}

/** The delivery inspection. */
export type DeliveryDetails = {
  notes?: string | null
  damage_description?: string | null
  /** A fraction of one. */
  fuel_reading?: number | null
  hours_reading?: number | null
}

export type DeliveryRecord = {
  delivery_id: number
  delivery_status_id?: DELIVERY_STATUS_ID
  facilitator_type_id?: DELIVERY_FACILITATOR_TYPE_ID
  scheduled_date?: string
  completed_date?: string | null
  charge?: number
  location?: LocationRecord
  delivery_details?: DeliveryDetails | null
  delivery_photos?: {delivery_photo_id: number; delivery_id: number; photo: PhotoRecord}[]
}

export type OrderRecord = {
  order_id: number
  order_status_id?: number
  reference?: string | null
  accepted_by?: string
  accepted_date?: string
  branch_id?: number
  job_id?: number
  location_id?: number
  market_id?: number
  purchase_order_id?: number
  purchase_order?: PurchaseOrder
  salesperson_user_id?: number
  salespersons?: OrderSalesperson[]
  user_id?: number
  user?: UserRecord
}

export type OrderSalesperson = {
  order_salesperson_id: number
  order_id: number
  salesperson_type_id: number
  user_id: number
  user: UserRecord
}

export type PurchaseOrder = {
  purchase_order_id: number
  name: string
  active?: boolean
  budget_amount?: number
  /** ISO 4217. */
  currency_type?: string
  start_date?: string
  end_date?: string
  orders?: OrderRecord[]
  company_id?: number
  company?: CompanyRecord
}

/** A time when a quick rental's asset is taken. */
export type AssetReservation = {start_date: string; end_date: string; company_name?: string}
