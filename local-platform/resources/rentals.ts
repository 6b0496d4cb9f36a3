import type {AssetReservation, Rental} from '@/api-types/rentals'

import {answer, type Call, found, numbers, refuse, type Routes} from '../routes'
import type {Asset} from '../seed/assets'
import {CORVANE} from '../seed/companies'
import {rentalStatus} from '../seed/rentals'
import {timecardsBetween, tripsOn} from '../seed/trips'

const SCHEDULED = 4
const ON_RENT = 5
const OFF_RENT = 6
const CANCELLED = 8
const QUICK = 2

/** The rental company sees all rentals. Other companies see only the rentals that they have ordered. */
const isSeenBy = ({user: {company_id}}: Call, {order}: Rental) =>
  company_id === CORVANE || order?.purchase_order?.company_id === company_id

export function rentalOf(call: Call) {
  const rental = found(call.data.rentals.get(Number(call.params.rentalId)), 'Rental')
  if (!isSeenBy(call, rental)) refuse(403, 'This rental belongs to another company.')
  return rental
}

/** Changes the status of a rental. Answers 409 if the new status can't follow the current one. */
function changeStatus(call: Call) {
  const rental = rentalOf(call)
  const [from, to] = [rental.rental_status_id as number, Number(call.body.rental_status_id)]
  const isAllowed =
    (to === ON_RENT && from <= SCHEDULED) ||
    (to === OFF_RENT && from === ON_RENT) ||
    (to === CANCELLED && from < ON_RENT)
  if (!isAllowed)
    refuse(409, `Rental ${rental.rental_id} is ${rental.rental_status!.name} and can't be changed.`)
  const asset = call.data.assets.get(rental.equipment_id ?? 0)
  if (asset && to === ON_RENT) asset.rental_id = rental.rental_id
  if (asset?.rental_id === rental.rental_id && to !== ON_RENT) asset.rental_id = null
  if (asset && to !== CANCELLED) {
    asset.inventory_status = to === ON_RENT ? 'On Rent' : 'Pending Return'
    const status = call.data.statuses.get(asset.asset_id)
    if (status) status.asset_inventory_status = asset.inventory_status
  }
  return Object.assign(rental, rentalStatus(to))
}

const reservationsOf = ({data}: Call, assetId: number) =>
  [...data.rentals.values()].filter(
    ({equipment_id, rental_type_id, rental_status_id}) =>
      equipment_id === assetId && rental_type_id === QUICK && [SCHEDULED, ON_RENT].includes(rental_status_id),
  )

function changeDates(call: Call) {
  const rental = rentalOf(call)
  const {start_date = rental.start_date, end_date = rental.end_date} = call.body
  const overlapping = reservationsOf(call, rental.equipment_id!).find(
    other =>
      other !== rental &&
      Date.parse(other.start_date) < Date.parse(end_date) &&
      Date.parse(start_date) < Date.parse(other.end_date!),
  )
  if (overlapping) refuse(409, 'Somebody else has reserved the asset for these dates.')
  return Object.assign(rental, {start_date, end_date})
}

function inspect({data, params, body}: Call) {
  const deliveries = [...data.rentals.values()].flatMap(rental => [
    rental.drop_off_delivery,
    rental.return_delivery,
  ])
  const delivery = found(
    deliveries.find(one => one?.delivery_id === Number(params.deliveryId)),
    'Delivery',
  )
  if (delivery.delivery_details) refuse(409, 'This delivery has been inspected already.')
  const {hours_reading, fuel_level, damage_description, photo_filenames = []} = body
  Object.assign(delivery, {
    delivery_status_id: 3,
    completed_date: new Date().toISOString(),
    delivery_details: {notes: null, damage_description, hours_reading, fuel_reading: fuel_level / 100},
    delivery_photos: photo_filenames.map((filename: string) => ({
      delivery_photo_id: data.newId(),
      delivery_id: delivery.delivery_id,
      photo: {filename},
    })),
  })
  return answer(201, delivery)
}

const equipmentOf = (call: Call) => {
  const asset = found(rentalOf(call).equipment, 'Equipment') as Asset
  return [asset, call.data.statuses.get(asset.asset_id)!] as const
}

export const rentalRoutes: Routes = {
  'GET /companies/:companyId/rentals': call => {
    const statuses = numbers(call.query, 'rental_status_id')
    return [...call.data.rentals.values()].filter(
      rental =>
        isSeenBy(call, rental) && (statuses.length === 0 || statuses.includes(rental.rental_status_id)),
    )
  },
  'GET /rentals/:rentalId': rentalOf,
  'PATCH /companies/:companyId/rentals/:rentalId': changeStatus,
  'GET /rentals/:rentalId/trips': call =>
    tripsOn(...equipmentOf(call), call.query.get('company_time_start_date')!),
  'GET /rentals/:rentalId/timecard': call =>
    timecardsBetween(...equipmentOf(call), call.query.get('start')!, call.query.get('end')!),

  // The rental agreement exists only after the rental has started, because it is signed then.
  'GET /orders/:orderId/contracts': ({data, params}) => {
    const rental = [...data.rentals.values()].find(({order_id}) => order_id === Number(params.orderId))
    const isSigned = found(rental, 'Order').rental_status_id >= ON_RENT
    return [
      {type: 'credit application', contract_id: `A${params.orderId}`},
      ...(isSigned ? [{type: 'rental', contract_id: `R${params.orderId}`}] : []),
    ]
  },
  'POST /deliveries/:deliveryId/delivery-inspections': inspect,

  'GET /velloqs/assets/:assetId/schedule': call =>
    reservationsOf(call, Number(call.params.assetId)).map(
      ({start_date, end_date, order}): AssetReservation => ({
        start_date,
        end_date: end_date!,
        company_name: order?.purchase_order?.company?.name,
      }),
    ),
  'PATCH /velloqs/:rentalId': changeDates,
  'PATCH /velloqs/:rentalId/rental-status': changeStatus,
}
