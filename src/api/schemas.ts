import {normalize, schema, type Schema} from 'normalizr'

import type {AssetRecord} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import type {Flattened} from '@/store/entities'

/** How nested records become tables by id. A table's name is that of its place in the store. */
const entity = (table: string, idAttribute: string | schema.SchemaFunction = 'id', relations = {}) =>
  new schema.Entity(table, relations, {idAttribute})

const listOf = (records: Schema) => new schema.Array(records)

export const noteSchema = entity('notes')
export const imageSchema = entity('images')
export const tagSchema = entity('tags')
export const userTimeSchema = entity('userTimes')
export const userAssignmentsSchema = entity('userAssignments')
export const statusCountsSchema = entity('workOrderStatusCounts', 'work_order_status_id')
export const assetSchema = entity('assets', 'asset_id')
export const orderSchema = entity('orders', 'order_id')

// The masks of work orders ask for a branch's `branch_id` alone. Where both come, they are the same number.
export const branchSchema = entity('branches', branch => branch.id ?? branch.branch_id)

export const workOrderSchema = entity('workOrders', 'id', {
  notes: listOf(noteSchema),
  images: listOf(imageSchema),
  tags: listOf(tagSchema),
  asset: assetSchema,
  user_times: listOf(userTimeSchema),
  user_assignments: listOf(userAssignmentsSchema),
  branch: branchSchema,
})

export const assignmentSchema = entity('workOrderAssignments', 'id', {work_order: workOrderSchema})

/** Assets that the company services for their owners. */
export const mspSchema = new schema.Entity(
  'assets',
  {},
  {idAttribute: 'asset_id', processStrategy: (asset: AssetRecord) => ({...asset, isMsp: true})},
)

/** The asset screens show a rented asset with the dates and the class of its rental. */
export const rentedAssetSchema = new schema.Entity(
  'assets',
  {},
  {
    idAttribute: 'asset_id',
    processStrategy: (equipment: AssetRecord, rental: Rental) => ({
      ...rental,
      ...equipment,
      isTypeRental: true,
      rental_id: rental.rental_id,
    }),
  },
)

export const rentalSchema = entity('rentals', 'rental_id', {order: orderSchema, equipment: rentedAssetSchema})

export const tagsSchema = listOf(tagSchema)
export const statusCountsListSchema = listOf(statusCountsSchema)
export const workOrdersSchema = listOf(workOrderSchema)
export const assignmentsSchema = listOf(assignmentSchema)
export const assetsSchema = listOf(assetSchema)
export const mspsSchema = listOf(mspSchema)
export const branchesSchema = listOf(branchSchema)
export const rentalsSchema = listOf(rentalSchema)

/** Flattens an answer for the store. The slices leave out records without an id. */
export function flatten(record: unknown, kind: schema.Entity): Flattened<number>
export function flatten(records: unknown, kinds: schema.Array): Flattened<number[]>
export function flatten(answer: unknown, records: Schema) {
  return normalize(answer, records)
}
