import type {DeliveryRecord} from '@/api-types/orders'
import type {Rental} from '@/api-types/rentals'
import type {WorkOrder} from '@/api-types/workOrders'

import type {Asset} from './assets'
import {CATALOGUE, classRecord} from './catalogue'
import {type Company, CORVANE, HUDSON, PINECREST} from './companies'
import {mention, type Person} from './people'
import {createRandom, DAY_MS, daysAgo} from './random'
import {siteLocation, SITES} from './sites'

const STATUSES: Record<number, string> = {
  1: 'Needs Approval',
  2: 'Draft',
  3: 'Pending',
  4: 'Scheduled',
  5: 'On Rent',
  6: 'Off Rent',
  7: 'Completed',
  8: 'Cancelled',
  9: 'Billed',
}

export const rentalStatus = (rental_status_id: number) => ({
  rental_status_id,
  rental_status: {rental_status_id, name: STATUSES[rental_status_id]},
})

const QUICK = 2
const ON_RENT = 5
const COMPLETED = 7
const OFF_RENT_ORIGINATOR = 7
const DRIVER_NOTES = [
  null,
  'Left at the north fence, key in the box',
  null,
  'Mud up to the axles',
  'Foreman signed',
]
const DAMAGES = ['Scratch along the left side panel', 'Mirror cracked', 'Bent step, still usable']

/** The contact persons of the job sites. Some sites have none. */
const CONTACTS = ['Rosa Delgado', 'Hank Bauer', 'Tommy Nguyen', null, 'Beth Sorensen']

function contactAt(site: string) {
  const contact_name = CONTACTS[Number(site) % CONTACTS.length]
  return {contact_name, contact_phone_number: contact_name && `+1 (918) 555-0${site}`}
}

type Depot = {
  assets: Map<number, Asset>
  companies: Map<number, Company>
  users: Map<number, Person>
  workOrders: Map<number, WorkOrder>
  newId: () => number
}

/** Creates the rentals. All machines at job sites are on rent, some in the yards have earlier or later rentals. */
export function createRentals({assets, companies, users, workOrders, newId}: Depot) {
  const random = createRandom(5)
  const renters = [HUDSON, PINECREST].map(id => companies.get(id)!)
  const fleet = [...assets.values()].filter(asset => asset.company_id === CORVANE).slice(0, 400)
  const inYard = fleet.filter(asset => asset.inventory_status === 'Ready To Rent')
  const customersOf = ({company_id}: Company) =>
    [...users.values()].filter(user => user.company_id === company_id)
  const rentals = new Map<number, Rental>()

  function delivery(site: string, date: string, isDone: boolean, photo: Asset['photo']): DeliveryRecord {
    const delivery_id = newId()
    const inspection = isDone && {
      completed_date: date,
      delivery_details: {
        notes: DRIVER_NOTES[delivery_id % DRIVER_NOTES.length],
        damage_description: random.chance(0.2) ? random.pick(DAMAGES) : null,
        fuel_reading: random.between(4, 10) / 10,
        hours_reading: random.between(200, 4000),
      },
      delivery_photos: photo ? [{delivery_photo_id: newId(), delivery_id, photo}] : [],
    }
    return {
      delivery_id,
      delivery_status_id: isDone ? 3 : 2,
      facilitator_type_id: random.pick([1, 1, 2, 3]),
      scheduled_date: date,
      charge: 120,
      location: siteLocation(site),
      ...contactAt(site),
      completed_date: null,
      delivery_details: null,
      delivery_photos: [],
      ...inspection,
    }
  }

  function add(asset: Asset, status: number, isQuick = random.chance(0.15)) {
    const rental_id = 60_001 + rentals.size
    const isOver = status > ON_RENT
    const isOut = status >= ON_RENT && status !== 8
    const startedDaysAgo = isOver
      ? random.between(20, 200)
      : isOut
        ? random.between(1, 18)
        : -random.between(1, 20)
    const start_date = daysAgo(startedDaysAgo)
    const end_date = daysAgo(startedDaysAgo - random.between(isOver ? 3 : 19, isOver ? 19 : 40))
    const entry = CATALOGUE.find(row => row.name === asset.equipment_class.name)!
    const perDay = Number(entry.perDay)
    const sites = SITES.filter(site => site.branch === String(asset.rental_branch_id))
    const site = random.pick(sites.length > 0 ? sites : SITES).id
    const renter = random.pick(renters)
    const customer = random.pick(customersOf(renter))
    // In quick rentals, the customer inspects the machine. Half of them forget it.
    const dropOff = delivery(site, start_date, isOut && !(isQuick && random.chance(0.5)), asset.photo)
    const pickUp = delivery(site, end_date, isOver && status !== 8 && status !== 6, asset.photo)
    const hasEquipment = status >= 3
    if (status === ON_RENT) asset.rental_id = rental_id

    const rental: Rental = {
      rental_id,
      ...rentalStatus(status),
      rental_type_id: isQuick ? QUICK : 1,
      start_date,
      end_date,
      order_id: rental_id + 20_000,
      order: {
        order_id: rental_id + 20_000,
        order_status_id: 1,
        reference: `${random.between(1000, 9999)}`,
        user_id: customer.user_id,
        user: {...mention(customer), company: renter},
        purchase_order: {
          purchase_order_id: rental_id,
          name: 'Jobs',
          company_id: renter.company_id,
          company: renter,
        },
      },
      equipment_id: hasEquipment ? asset.asset_id : null,
      equipment: hasEquipment ? asset : null,
      equipment_class_id: classRecord(entry).equipment_class_id,
      equipment_class: classRecord(entry),
      equipment_assignments: [],
      current_location: isOut && random.chance(0.95) ? siteLocation(site) : null,
      location_assignments: [{location: {...siteLocation(site), end_date: null}}],
      price_per_hour: perDay / 8,
      price_per_day: perDay,
      price_per_week: perDay * 3,
      price_per_month: perDay * 8,
      delivery_required: !isQuick,
      delivery_instructions: random.pick(['Gate 2, ask for the yard boss', 'Call 30 minutes before', null]),
      drop_off_delivery_required: !isQuick,
      drop_off_delivery_id: dropOff.delivery_id,
      drop_off_delivery: dropOff,
      return_delivery_required: !isQuick,
      return_delivery_id: pickUp.delivery_id,
      return_delivery: pickUp,
      job_description: SITES.find(({id}) => id === site)!.name,
      off_rent_date_requested: null,
      off_rent_note: null,
      rental_notes: [],
      taxable: true,
      vendor: 'Corvane Rentals',
    }
    rentals.set(rental_id, rental)
    return rental
  }

  fleet.filter(asset => asset.inventory_status === 'On Rent').forEach(asset => add(asset, ON_RENT))
  for (const status of [1, 2, 3, 4, 6, 7, 8, 9])
    for (let count = 0; count < 6; count++) add(random.pick(inYard), status)
  // Adds three reservations of one machine, one after the other.
  for (const inDays of [1, 6, 11])
    Object.assign(add(inYard[0], 4, true), {start_date: daysAgo(-inDays), end_date: daysAgo(-inDays - 3)})
  // Some open work orders were created because a driver noted a damage when the machine returned. Adds their rentals.
  for (const {
    asset,
    work_order_originator: originator,
    work_order_status_id,
    date_created,
  } of workOrders.values()) {
    if (originator?.originator_type_id !== OFF_RENT_ORIGINATOR || work_order_status_id !== 1) continue
    if (asset?.company_id !== CORVANE) continue
    const rental = add(asset as Asset, COMPLETED, false)
    rental.start_date = new Date(Date.parse(date_created) - 14 * DAY_MS).toISOString()
    rental.end_date = date_created
    const {delivery_details} = rental.return_delivery!
    delivery_details!.notes ??= 'Ran rough when I loaded it'
    delivery_details!.damage_description ??= random.pick(DAMAGES)
    originator.originator_id = rental.rental_id
  }
  return rentals
}
