import type {AssetFormValues} from '@/assets/form/assetForm'
import {readPrice} from '@/assets/form/price'

/** "Thu Dec 17 2026" */
const toDay = (date?: Date) => date?.toDateString()

/** Returns what is sent to analytics about a new asset. */
export function toEventProperties(form: AssetFormValues) {
  const properties = {
    field_asset_type_id: form.assetTypeId,
    field_asset_branch_id: form.assetBranch?.branch_id,
    field_category_id: form.assetCategory?.category_id,
    field_custom_name: form.assetCustomName,
    field_description: form.assetDescription,
    field_equipment_class_id: form.assetClass?.equipment_class_id,
    field_equipment_make_id: form.assetMake?.equipment_make_id,
    field_equipment_model_id: form.assetModel?.equipment_model_id,
    field_model: form.assetModel?.name,
    field_name: form.assetName,
    field_photo_id: form.assetImage?.photo_id,
    field_placed_in_service: toDay(form.assetPlacedInServiceDate),
    field_tracker_id: form.assetTracker?.tracker_id,
    field_year: form.assetYear,
    field_driver_name: form.assetDriverName,
    field_odometer: form.assetOdometer,
    field_vin: form.assetVin,
    field_dot_number_id: form.assetDotNumber?.dot_number_id,
    field_serial_number: form.assetSerial,
    field_purchase_date: toDay(form.assetPurchaseDate),
    field_purchase_price: readPrice(form.assetPurchasePrice ?? '') ?? undefined,
    field_hours: form.assetHours,
  }
  return Object.fromEntries(Object.entries(properties).filter(([, value]) => value !== undefined))
}
