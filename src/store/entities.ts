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

import type {Table} from './tables'

/** A record without its nested records, which are in tables of their own. Their fields hold only the ids. */
type Flat<Row, Nested extends keyof Row> = Omit<Row, Nested> & {
  [Field in Nested]?: NonNullable<Row[Field]> extends unknown[] ? number[] : number | null
}

export type FlatWorkOrder = Flat<
  WorkOrder,
  'notes' | 'images' | 'tags' | 'user_times' | 'user_assignments' | 'asset' | 'branch'
>

export type FlatRental = Flat<Rental, 'order' | 'equipment'>

/** The tables that `flatten` makes from an answer. A table without records is missing. */
export type EntityTables = {
  workOrders?: Table<FlatWorkOrder>
  notes?: Table<WorkOrderNote>
  images?: Table<WorkOrderImage>
  tags?: Table<CompanyTag>
  userTimes?: Table<WorkOrderUserTime>
  userAssignments?: Table<WorkOrderUserAssignment>
  workOrderAssignments?: Table<Flat<WorkOrderUserAssignment, 'work_order'>>
  workOrderStatusCounts?: Table<WorkOrderStatusCount>
  assets?: Table<AssetRecord>
  branches?: Table<BranchRecord>
  rentals?: Table<FlatRental>
  orders?: Table<OrderRecord>
  trip?: Table<Flat<TripRecord, 'events' | 'incidents'>>
  events?: Table<TrackingEvent>
  incidents?: Table<TrackingIncident>
}

/** `result` is the id of the flattened record, or the ids of the flattened list. */
export type Flattened<Result extends number | number[]> = {entities: EntityTables; result: Result}
