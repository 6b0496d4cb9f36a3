import {RENTAL_STATUS_ID} from '@/api-types/ids'

import {assignmentsSchema, flatten, mspsSchema, rebuild, rentalsSchema, workOrderSchema} from './schemas'
import {XFieldsMasks} from './XFieldsMasks'

// The records in these tests have only the fields that the tests need.
const flattenAll = (records: object[], schema: object) => flatten(records as never[], schema as never)

it('flattens work orders that share an asset and a branch', () => {
  const branch = {branch_id: 3, name: 'North'}
  const {result, entities} = flattenAll(
    [
      {id: 2, asset: {asset_id: 7, model: 'X'}, branch, tags: [{id: 1}, null, {name: 'has no id'}]},
      {id: 1, asset: {asset_id: 7, vin: 'V'}, branch, notes: [], user_times: null},
    ],
    [workOrderSchema],
  )
  expect(result).toEqual([2, 1])
  expect(entities).toEqual({
    workOrders: {
      1: {id: 1, asset: 7, branch: 3, notes: [], user_times: null},
      2: {id: 2, asset: 7, branch: 3, tags: [1]},
    },
    assets: {7: {asset_id: 7, model: 'X', vin: 'V'}},
    branches: {3: branch},
    tags: {1: {id: 1}},
  })
})

it('rebuilds a work order from flat records', () => {
  const workOrder = {id: 2, asset: {asset_id: 7}, tags: [{id: 1}, {id: 3}], branch: null}
  const {entities} = flattenAll([workOrder], [workOrderSchema])
  expect(rebuild(2, workOrderSchema, entities)).toEqual(workOrder)
  delete entities.tags?.[1]
  expect(rebuild(2, workOrderSchema, entities)?.tags).toEqual([{id: 3}])
  expect(rebuild(9, workOrderSchema, entities)).toBeUndefined()
})

it('flattens the work order inside an assignment', () => {
  const {entities} = flattenAll([{id: 5, work_order: {id: 2, asset: {asset_id: 7}}}], assignmentsSchema)
  expect(entities.workOrderAssignments).toEqual({5: {id: 5, work_order: 2}})
  expect(entities.assets).toEqual({7: {asset_id: 7}})
})

it('marks serviced assets', () => {
  expect(flattenAll([{asset_id: 7}], mspsSchema).entities.assets).toEqual({7: {asset_id: 7, isMsp: true}})
})

it('links a machine to its current rental, not to a past or planned one', () => {
  const equipment = {asset_id: 7, price_per_hour: 40}
  const rental = (rental_id: number, rental_status_id: RENTAL_STATUS_ID) => ({
    rental_id,
    rental_status_id,
    start_date: `2026-03-0${rental_id}`,
    price_per_hour: 55,
    equipment,
  })
  const {result, entities} = flattenAll(
    [
      rental(2, RENTAL_STATUS_ID.Completed),
      rental(4, RENTAL_STATUS_ID.OnRent),
      rental(6, RENTAL_STATUS_ID.Scheduled),
      {rental_id: 8},
      {message: 'no rental'},
    ],
    rentalsSchema,
  )
  expect(result).toEqual([2, 4, 6, 8])
  expect(entities.assets).toEqual({
    7: {...equipment, isTypeRental: true, rental_id: 4, start_date: '2026-03-04'},
  })
})

it('writes field masks in the format that the server understands', () => {
  const {workOrders, rentals} = XFieldsMasks
  const common = /^\{archived_date,asset\{.*,inventory_branch_id,\},asset_id,.*,work_order_type_id\}$/
  expect(workOrders.list).toMatch(common)
  expect(workOrders.details).toContain('inventory_branch_id,placed_in_service,serial_number,vin},asset_id,')
  expect(workOrders.details).toContain(
    'work_order_type_id billing_notes,child_work_order_ids,date_completed,',
  )
  expect(rentals.details).toContain(
    '  order {  order_id  order_status_id  reference}  order_id  price_per_day',
  )
})
