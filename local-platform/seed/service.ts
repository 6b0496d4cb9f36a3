import type {AssetPurchaseHistory, AssetStatusRecord, TrackerHealth, Warranty} from '@/api-types/assets'
import type {
  MaintenanceGroupInterval,
  UnitRecord,
  UpcomingService,
  UpcomingServiceInterval,
} from '@/api-types/maintenance'

import type {Asset} from './assets'
import {createRandom, daysAgo, hoursAgo} from './random'

const unit = (
  unit_id: number,
  name: string,
  abbreviation: UnitRecord['abbreviation'],
  unit_type_id: number,
): UnitRecord => ({
  unit_id,
  name,
  abbreviation,
  unit_type_id,
  type: {unit_type_id, name: unit_type_id === 2 ? 'Length' : 'Time'},
  unit_system_id: 1,
  unit_system: {unit_system_id: 1, name: 'Imperial'},
  date_created: '2019-05-01T12:00:00+00:00',
  date_updated: '2019-05-01T12:00:00+00:00',
})
const HOURS = unit(15, 'Hours', 'h', 8)
const MILES = unit(17, 'Miles', 'mi', 2)
const DAYS = unit(21, 'Days', 'd', 8)

/** The service intervals. Intervals in hours or miles are for machines with such a meter, those in days for all. */
const INTERVALS = [
  {id: 801, name: 'Engine oil and filters', value: 250, unit: HOURS},
  {id: 802, name: 'Hydraulic oil and filters', value: 1000, unit: HOURS},
  {id: 803, name: 'Oil change and tire rotation', value: 6000, unit: MILES},
  {id: 804, name: 'Annual inspection', value: 365, unit: DAYS},
]

export function findInterval(intervalId: number): MaintenanceGroupInterval | undefined {
  const interval = INTERVALS.find(({id}) => id === intervalId)
  if (!interval) return undefined
  const {id, name, value, unit: itsUnit} = interval
  const isByTime = itsUnit === DAYS
  return {
    maintenance_group_interval_id: id,
    maintenance_group_id: 1,
    name,
    description: name,
    service_interval_id: id,
    service_interval: {
      service_interval_id: id,
      name,
      time_interval_id: isByTime ? id : null,
      time_interval: isByTime ? {time_interval_id: id, value, unit: itsUnit} : null,
      usage_interval_id: isByTime ? null : id,
      usage_interval: isByTime ? null : {usage_interval_id: id, value, unit: itsUnit},
    },
    warn_from_due: value / 10,
    trigger_from_due: 0,
  }
}

/** Returns when the services of an asset are due. Some are overdue, and some already have a work order. */
export function upcomingServices(
  {asset_id}: Asset,
  {hours, odometer}: AssetStatusRecord,
  workOrderOf: (intervalId: number) => number | undefined,
): UpcomingService[] {
  const random = createRandom(asset_id)
  return INTERVALS.filter(({unit: {name}}) =>
    name === 'Hours' ? hours != null && odometer == null : name === 'Miles' ? odometer != null : true,
  ).map(({id, value, unit: itsUnit}) => {
    const isByTime = itsUnit === DAYS
    const used = random.between(5, 115) / 100
    const now = isByTime ? Date.now() / 1000 : ((itsUnit === MILES ? odometer : hours) ?? 0)
    const length = isByTime ? value * 86_400 : value
    const part: UpcomingServiceInterval = {
      time_interval_id: isByTime ? id : null,
      usage_interval_id: isByTime ? null : id,
      previous_interval: Math.round(now - used * length),
      next_interval: Math.round(now + (1 - used) * length),
      until_next_interval: (1 - used) * value,
      percentage_used: used,
      percentage: 1 - used,
      warn_exceeded: used > 0.9,
      trigger_exceeded: used > 1,
      work_order_id: workOrderOf(id) ?? null,
    }
    return {maintenance_group_interval_id: id, intervals: [part]}
  })
}

export const warrantiesOf = ({asset_id, company_id, year, make}: Asset): Warranty[] =>
  (year ?? 0) < 2021
    ? []
    : [
        {
          warranty_id: asset_id,
          company_id,
          description: make ? `${make.name} standard warranty` : 'Standard warranty',
          note: '',
          warranty_documents: [],
          warranty_items: ['Powertrain', 'Hydraulics'].map((description, index) => ({
            warranty_item_id: asset_id * 10 + index,
            warranty_id: asset_id,
            description,
            time_value: 3,
            time_unit_id: 19,
            usage_value: null,
            usage_unit_id: 0,
            end_date: daysAgo(-200 - 300 * index),
          })),
        },
      ]

export const purchaseHistoryOf = ({
  asset_id,
  placed_in_service,
  price_per_hour,
}: Asset): AssetPurchaseHistory => ({
  purchase_history_id: asset_id + 1_000_000,
  asset_id,
  invoice_purchase_date: placed_in_service ?? null,
  purchase_price: null,
  oec: Math.round(price_per_hour! * 1400),
})

export function trackerHealthOf({asset_id}: Asset, status: AssetStatusRecord): TrackerHealth {
  const random = createRandom(asset_id)
  const seen = status.last_checkin_timestamp ?? hoursAgo(900)
  const reading = (health: string, value: number, description: string) => ({
    status: health,
    value,
    timestamp: seen,
    description,
  })
  const isLost = Boolean(status.out_of_lock_timestamp)
  return {
    tracker_installation_date: daysAgo(700),
    asset_battery: reading('Healthy', random.between(122, 142) / 10, 'The machine charges its battery.'),
    cellular_connection: reading(
      isLost ? 'Poor' : 'Healthy',
      isLost ? -112 : -78,
      'Signal at the last report.',
    ),
    tracker_battery: reading('Healthy', 4.1, 'The backup battery is charged.'),
    time_since_last_message: {
      status: isLost ? 'Poor' : 'Healthy',
      value: seen,
      timestamp: seen,
      description: isLost ? 'The tracker has been silent for days.' : 'The tracker reports as planned.',
    },
    stale_gps: {
      ...reading(isLost ? 'Unstable' : 'Healthy', 0, 'Position as last known.'),
      gps_accuracy: 2.5,
      gps_location: status.location!,
      gps_timestamp: seen,
      satellite_timestamp: seen,
      satellites: isLost ? 2 : 11,
    },
  }
}
