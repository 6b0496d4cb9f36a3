import type {DELIVERY_FACILITATOR_TYPE_ID, DELIVERY_STATUS_ID, RENTAL_STATUS_ID} from './ids'
import type {CompanyRecord, LocationRecord, UserRecord} from './people'

/** Orders for machines, and their deliveries. */

/** An uploaded photo. The fields with the names of sizes tell which smaller copies exist. */
export type PhotoRecord = {
  photo_id?: number
  filename: string
  uploading_user_id?: number
  file_problem?: boolean
  thumbnail?: boolean
  small?: boolean
  medium?: boolean
  large?: boolean
}

/** The results of the inspection at a delivery. */
export type DeliveryDetails = {
  notes?: string | null
  damage_description?: string | null
  /** From 0 to 1. */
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
  location?: LocationRecord | null
  /** The person for whom the driver asks. */
  contact_name?: string | null
  contact_phone_number?: string | null
  delivery_details?: DeliveryDetails | null
  delivery_photos?: {delivery_photo_id: number; delivery_id: number; photo: PhotoRecord | null}[]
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
  purchase_order?: PurchaseOrder | null
  salesperson_user_id?: number
  salespersons?: OrderSalesperson[]
  user_id?: number
  user?: UserRecord | null
}

export type OrderSalesperson = {
  order_salesperson_id: number
  order_id: number
  salesperson_type_id: number
  user_id: number
  user: UserRecord | null
}

export type PurchaseOrder = {
  purchase_order_id: number
  name: string
  active?: boolean
  budget_amount?: number
  /** A code of ISO 4217, such as "USD". */
  currency_type?: string
  start_date?: string
  end_date?: string
  orders?: OrderRecord[]
  company_id?: number
  company?: CompanyRecord | null
}

/** A rental in the record of its machine: who has the machine, and how it got there. */
export type RentalSummary = {
  rental_id: number
  rental_status?: {rental_status_id: RENTAL_STATUS_ID; name: string} | null
  order?: OrderRecord | null
  equipment_assignments?: {drop_off_delivery_id?: number | null; return_delivery_id?: number | null}[]
  drop_off_delivery_id?: number | null
  drop_off_delivery?: DeliveryRecord | null
  return_delivery_id?: number | null
  return_delivery?: DeliveryRecord | null
}
