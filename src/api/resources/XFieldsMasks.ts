/**
 * Field masks: the header "X-Fields" names the fields that an answer must contain. The server's parser is old, so don't
 * correct what looks wrong in a mask: a blank in place of a comma, a comma before a brace, or a field that comes twice.
 */

/** Shortens a mask for the header: white space becomes a single blank, and none stays beside a brace or a comma. */
export const toHeaderString = (text: string) => text.replace(/\s+/g, ' ').replace(/ ?([{},]) ?/g, '$1')

export const getCommonAssetFields = () => `
  asset_id,
  company {company_id, name,},
  custom_name,
  description,
  equipment_model {equipment_model_id, name, make {name}},
  make {equipment_make_id, name},
  model,
  name,
  tracker_id,
  service_branch_id,
  rental_branch_id,
  inventory_branch_id,
`

export const getCommonWorkOrderFields = (assetMask = '') => `
  archived_date,
  asset ${assetMask},
  asset_id,
  billing_type_id,
  branch_id,
  branch {branch_id, name},
  creator_user {first_name, last_name, user_id},
  date_billed,
  date_completed,
  date_created,
  description,
  due_date,
  id,
  scheduled_date,
  severity_level,
  status,
  tags {id, name, color},
  urgency_level,
  user_assignments,
  work_order_id,
  work_order_originator,
  work_order_type_id
`

const workOrderList = () => `{
  ${getCommonWorkOrderFields(toHeaderString(`{${getCommonAssetFields()}}`))}
}`

const workOrderDetails = () => `{
  ${getCommonWorkOrderFields(
    toHeaderString(`{${getCommonAssetFields()} placed_in_service, serial_number, vin}`),
  )}
  billing_notes,
  child_work_order_ids,
  date_completed,
  hours_at_service,
  images,
  invoice_number,
  mileage_at_service,
  notes,
  parent_work_order_id,
  solution,
  time_tracking_entries,
  user_times,
  work_order_files,
  work_order_status_id,
  work_order_task_list_items
}`

const assetContainer = `{
  asset_id,
  asset_type_id,
  vehicle_id,
  equipment_id,
  company {company_id, name,},
  custom_name,
  description,
  diagnostic_codes,
  driver_name,
  inventory_branch_id,
  service_branch_id,
  keypad,
  location {latitude, longitude},
  make {equipment_make_id, name},
  equipment_model {equipment_model_id, name}
  year,
  dot_number {dot_number, dot_number_id}
  equipment_class {name, category_id equipment_class_id}
  model,
  name,
  placed_in_service,
  organizations_assets,
  photo,
  serial_number,
  tracker_id,
  vin,
}`

const assetHome = `{
  asset_id,
  vehicle_id,
  equipment_id,
  asset_tags,
  asset_type_id,
  camera_id,
  company {company_id, name,},
  custom_name,
  description,
  diagnostic_codes,
  driver_name,
  engine_specification {
    asset_engine_specification_id,
    asset_id,
    engine_make {engine_make_id, engine_make_name},
    engine_make_id,
    engine_model_name,
    engine_serial_number
  },
  equipment_model {equipment_model_id, name, make {name}},
  inventory_branch_id,
  service_branch_id,
  keypad,
  location {latitude, longitude},
  make {equipment_make_id, name},
  model,
  name,
  organizations_assets,
  photo,
  price_per_hour,
  serial_number,
  tracker_id,
  vin,
  year,
}`

const trackingEvent = `{
  asset_id,
  direction,
  engine_active,
  location {latitude, longitude},
  report_timestamp,
  speed,
  tracking_event_id,
  trip_id,
  vendor_timestamp
}`

const trips = `{
  asset_id
  end_city,
  end_state {abbreviation, name, state_id},
  end_street,
  end_timestamp,
  end_total_fuel_used_liters,
  end_total_idle_fuel_used_liters,
  events ${trackingEvent},
  hauling_asset {asset_id, custom_name, description},
  hauling_trip_hauled_assets {hauled_asset {asset_id, custom_name, description, equipment_make_id}},
  incidents {
    asset_id,
    asset_incident_threshold {asset_incident_threshold_field {description}, exceeded_value_range},
    asset_incident_threshold_id,
    asset_type_id,
    duration,
    geofence {name},
    incident_viewed,
    optional_fields {maxSpeed},
    report_timestamp,
    tracking_event ${trackingEvent},
    tracking_event_id,
    tracking_incident_id,
    tracking_incident_type {name, tracking_incident_type_id},
    tracking_incident_type_id
  },
  start_city,
  start_state {abbreviation, name, state_id},
  start_street,
  start_timestamp,
  start_total_fuel_used_liters,
  start_total_idle_fuel_used_liters,
  trip_distance_miles,
  trip_id,
  trip_time_seconds,
  trip_type {name, trip_type_id}
}`

/** The rental masks have no commas: two blanks stand before every field. */
const rentalGroup = (fields: string) => `{${fields.trim().replace(/^\s*/gm, '  ').replace(/\n/g, '')}}`

export const equipmentMakeFields = () =>
  rentalGroup(`
    equipment_make_id
    name`)

export const equipmentModelFields = () =>
  rentalGroup(`
    equipment_model_id
    name
    equipment_make ${equipmentMakeFields()}`)

export const equipmentClassFields = () =>
  rentalGroup(`
    equipment_class_id
    name`)

export const rentalOrderFields = () =>
  rentalGroup(`
    order_id
    order_status_id
    reference`)

export const rentalEquipmentFields = () =>
  rentalGroup(`
    asset_id
    asset_type_id
    custom_name
    description
    equipment_id
    equipment_model ${equipmentModelFields()}
    inventory_branch_id
    inventory_status
    keypad
    location
    make ${equipmentMakeFields()}
    model
    name
    photo
    rental_branch
    rental_branch_id
    serial_number
    tracker_id
    year`)

export const rentalFields = () =>
  rentalGroup(`
    current_location
    delivery_instructions
    delivery_required
    drop_off_delivery
    drop_off_delivery_id
    drop_off_delivery_required
    end_date
    equipment_assignments
    equipment_class ${equipmentClassFields()}
    equipment_class_id
    equipment_id
    equipment ${rentalEquipmentFields()}
    job_description
    location_assignments
    off_rent_date_requested
    off_rent_note
    order ${rentalOrderFields()}
    order_id
    price_per_day
    price_per_hour
    price_per_month
    price_per_week
    rental_id
    rental_notes
    rental_status
    rental_status_id
    rental_type_id
    return_delivery
    return_delivery_id
    return_delivery_required
    start_date
    taxable
    vendor`)

/** The masks by resource. If a resource has several views, each of them has a mask. */
export const XFieldsMasks = {
  jobs: {
    picker: toHeaderString(`{
      id,
      name,
      custom_id,
      geofence {name, geofence_type_id, geojson {properties, geometry {coordinates}}}
    }`),
  },
  assets: {
    container: toHeaderString(assetContainer),
    custom_name: toHeaderString('{asset_id custom_name}'),
    id_only: toHeaderString('{asset_id}'),
    picker: toHeaderString(`{
      asset_id,
      vehicle_id,
      equipment_id,
      equipment_model,
      custom_name,
      name,
      description,
      make,
      model,
      photo,
      vin,
      serial_number,
      service_branch,
      inventory_branch_id,
      location
    }`),
    home: toHeaderString(assetHome),
  },
  categories: toHeaderString('{name, category_id}'),
  equipmentClasses: toHeaderString('{name, category_id equipment_class_id}'),
  trips: toHeaderString(trips),
  workOrders: {
    details: toHeaderString(workOrderDetails()),
    list: toHeaderString(workOrderList()),
  },
  rentals: {details: rentalFields()},
  geofences: toHeaderString('{geofence_id, geofence_type_id, name, geojson}'),
  organizations: toHeaderString('{organization_id, name, company_id}'),
  userViewSettings: toHeaderString(
    '{application_user_preference_id, user_id, client_application preferences}',
  ),
  branches: {
    list: toHeaderString('{branch_id, name, active company {company_id, name,}}'),
    details: toHeaderString('{branch_id, name, active, location}'),
  },
}

export default XFieldsMasks
