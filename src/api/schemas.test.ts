import {assignmentsSchema, flatten, mspsSchema, rentalsSchema, workOrdersSchema} from './schemas'
import {XFieldsMasks} from './XFieldsMasks'

it('flattens work orders that share an asset and a branch', () => {
  const branch = {branch_id: 3, name: 'North'}
  const {result, entities} = flatten(
    [
      {id: 2, asset: {asset_id: 7, model: 'X'}, branch, tags: [{id: 1}, null]},
      {id: 1, asset: {asset_id: 7, vin: 'V'}, branch, notes: [], user_times: null},
    ],
    workOrdersSchema,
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

it('reaches the work order within an assignment', () => {
  const {entities} = flatten([{id: 5, work_order: {id: 2, asset: {asset_id: 7}}}], assignmentsSchema)
  expect(entities.workOrderAssignments).toEqual({5: {id: 5, work_order: 2}})
  expect(entities.assets).toEqual({7: {asset_id: 7}})
})

it('marks serviced assets, and gives a rented one the fields of its rental', () => {
  expect(flatten([{asset_id: 7}], mspsSchema).entities.assets).toEqual({7: {asset_id: 7, isMsp: true}})

  const rental = {rental_id: 4, start_date: '2026-03-01', equipment: {asset_id: 7, start_date: null}}
  const {result, entities} = flatten([rental, {rental_id: 6}, {message: 'no rental'}], rentalsSchema)
  expect(result).toEqual([4, 6])
  expect(entities.assets).toEqual({
    7: expect.objectContaining({asset_id: 7, isTypeRental: true, rental_id: 4, start_date: null}),
  })
})

it('asks for records in the form that the server understands', () => {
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
