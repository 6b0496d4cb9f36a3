import type {AssetRecord} from '@/api-types/assets'
import type {OrderRecord} from '@/api-types/orders'
import type {BranchRecord} from '@/api-types/people'
import type {Rental} from '@/api-types/rentals'
import type {TrackingEvent, TrackingIncident, TripRecord} from '@/api-types/trips'
import type {
  CompanyTag,
  WorkOrder,
  WorkOrderImage,
  WorkOrderNote,
  WorkOrderStatusCount,
  WorkOrderUserAssignment,
  WorkOrderUserTime,
} from '@/api-types/workOrders'

import {RENTAL_STATUS} from '../rules/rentalStatus'
import type {Schema} from './flatten'

export {flatten, rebuild} from './flatten'

/** Says how `flatten` makes rows of a table from records. The table has the name that it has in the store. */
const entity = <Record extends object>(
  table: Schema['table'],
  idField: keyof Record,
  relations: Schema['relations'] = {},
  decorate?: Schema<Record>['decorate'],
): Schema<Record> => ({table, idOf: record => record[idField], relations, decorate})

export const noteSchema = entity<WorkOrderNote>('notes', 'id')
export const imageSchema = entity<WorkOrderImage>('images', 'id')
export const tagSchema = entity<CompanyTag>('tags', 'id')
export const userTimeSchema = entity<WorkOrderUserTime>('userTimes', 'id')
export const userAssignmentsSchema = entity<WorkOrderUserAssignment>('userAssignments', 'id')
export const statusCountsSchema = entity<WorkOrderStatusCount>(
  'workOrderStatusCounts',
  'work_order_status_id',
)
export const assetSchema = entity<AssetRecord>('assets', 'asset_id')
export const orderSchema = entity<OrderRecord>('orders', 'order_id')

export const branchSchema: Schema<BranchRecord> = {
  ...entity<BranchRecord>('branches', 'id'),
  // In a work order, a branch has only a `branch_id`. If a branch has both ids, they are equal.
  idOf: branch => branch.id ?? branch.branch_id,
}

export const workOrderSchema = entity<WorkOrder>('workOrders', 'id', {
  notes: [noteSchema],
  images: [imageSchema],
  tags: [tagSchema],
  asset: assetSchema,
  user_times: [userTimeSchema],
  user_assignments: [userAssignmentsSchema],
  branch: branchSchema,
})

export const assignmentSchema = entity<WorkOrderUserAssignment>('workOrderAssignments', 'id', {
  work_order: workOrderSchema,
})

/** Assets that the company services for their owners. */
export const mspSchema = entity<AssetRecord>('assets', 'asset_id', {}, asset => ({...asset, isMsp: true}))

/**
 * The machine of a rental. While it is on rent, its row in the store also names the rental and the day on which it went
 * out. Reservations and past rentals add nothing to this row, and neither do the prices of a rental.
 */
export const rentedAssetSchema = entity<AssetRecord>(
  'assets',
  'asset_id',
  {},
  (equipment, {rental_id, rental_status_id, start_date}: Rental) =>
    rental_status_id === RENTAL_STATUS.ON_RENT
      ? {...equipment, isTypeRental: true, rental_id, start_date}
      : equipment,
)

export const rentalSchema = entity<Rental>('rentals', 'rental_id', {
  order: orderSchema,
  equipment: rentedAssetSchema,
})

export const eventSchema = entity<TrackingEvent>('events', 'tracking_event_id')
export const incidentSchema = entity<TrackingIncident>('incidents', 'tracking_incident_id')
export const tripSchema = entity<TripRecord>('trip', 'trip_id', {
  events: [eventSchema],
  incidents: [incidentSchema],
})

/** For lists: the schema of their records, in brackets. */
export const workOrdersSchema: [Schema<WorkOrder>] = [workOrderSchema]
export const assignmentsSchema: [Schema<WorkOrderUserAssignment>] = [assignmentSchema]
export const assetsSchema: [Schema<AssetRecord>] = [assetSchema]
export const mspsSchema: [Schema<AssetRecord>] = [mspSchema]
export const branchesSchema: [Schema<BranchRecord>] = [branchSchema]
export const rentalsSchema: [Schema<Rental>] = [rentalSchema]
export const tripsSchema: [Schema<TripRecord>] = [tripSchema]
