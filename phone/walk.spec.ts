import {expect} from '@playwright/test'

import {PICTURE} from '../e2e/fixtures'
import {seedTasks} from '../e2e/tasks'
import {test} from './fixtures'

/** The tests run one after the other on one phone. Each test starts on the screen where the previous one has ended. */
test.describe.configure({mode: 'serial'})

const HOME = {id: 'dashboard-suggest-an-improvement'}

test('signs in, and registers this phone for notifications', async ({phone, platform}) => {
  await phone.press('Sign In')
  await phone.see(HOME)
  await phone.until('the id of the phone', () => platform.data.users.get(101)?.ambrel_device_push_id)
})

test('answers a task with a photo, and completes its work order', async ({phone, platform}) => {
  const {workOrder, guard} = seedTasks(platform)
  workOrder.work_order_task_list_items = [{task_list_id: 1, name: 'Before', description: '', items: [guard]}]

  await phone.press({id: 'dashboard-tile-work-orders'})
  await phone.press(/Pump whines/)
  await phone.press(/^Guard/)
  await phone.press('Pass')
  await phone.press('Add photo')
  await phone.press('Take photo')
  await phone.until('the photo', () => guard.photos.length === 1)
  await phone.press('CLOSE')

  await phone.press('Add Update')
  await phone.type('Note', 'New bearing')
  await phone.press('Submit')
  await phone.press('Complete Work Order')
  await phone.type(/^Hours At Service/, '2900.5')
  await phone.press('Complete Work Order')
  await phone.see(/^Closed on/)
  expect(workOrder.work_order_status_id).toBe(3)
  await phone.press('Back')
})

test('adds the trace id of the log service to each request', async ({phone, platform}) => {
  const asked = platform.requests.filter(({headers}) => headers.authorization)
  expect(asked).not.toEqual([])
  const traces = asked.map(({headers}) => String(headers.traceparent).split('-')[1])
  await phone.until('all traces', () => traces.every(trace => phone.device.traces.has(trace)))
})

test('creates a work order with a due date in the time zone of the company', async ({phone, platform}) => {
  await phone.press('New')
  await phone.press('Asset (required)')
  await phone.type('Search Items', 'BL-1078')
  await phone.press(/BL-1078 JLG/)
  await phone.press('Select BL-1078')
  await phone.type('Description (Required)', 'Jib drifts down')
  await phone.press('Severity (required)')
  await phone.press('Hard Down')
  await phone.press('Select Hard Down')
  await phone.press(/^Schedule/)
  await phone.pickDayAndTime(new Date(2030, 0, 15, 7, 30))
  await phone.press('Submit Work Order')
  await phone.see(/^WO-/)
  const [workOrder] = [...platform.data.workOrders.values()].slice(-1)
  // The chosen time, 7:30, is in the company's time zone.
  expect(workOrder).toMatchObject({description: 'Jib drifts down', due_date: '2030-01-15T13:30:00.000Z'})
  await phone.press('Back')
  await phone.press('Back')
})

test('sends an offline answer and its photo after the app has restarted', async ({phone, platform}) => {
  const {cleaned} = seedTasks(platform)
  await phone.press({id: 'dashboard-tile-work-orders'})
  await phone.press(/Pump whines/)
  await phone.press(/^Cleaned/)
  platform.fail('* *', {drop: 'request', times: 'all'})
  await phone.press('Add photo')
  await phone.press('Take photo')
  await phone.see('1 not uploaded')
  await phone.press('Mark as Complete')
  await phone.press('CLOSE')
  await phone.see('1 answer is not sent yet. Ambrel keeps trying.')

  platform.heal()
  await phone.restart()
  await phone.until('the answer and the photo', () => cleaned.finished && cleaned.photos.length === 1)
})

test('opens an asset from its marker on the map', async ({phone}) => {
  await phone.press({id: 'dashboard-tile-assets'})
  await phone.type({id: 'search-bar'}, 'AC-1001')
  await phone.pressMarker({id: /^asset-marker-/})
  await phone.see('Close')
  await phone.press(/^AC-1001/)
  await phone.see('Asset AC-1001')
})

test('opens a rental from a notification, and starts it with photos', async ({phone, platform}) => {
  const rental = [...platform.data.rentals.values()].find(
    ({rental_type_id, rental_status_id, equipment}) =>
      rental_type_id === 2 && rental_status_id === 4 && equipment,
  )!
  await phone.restart({action: 'view-rental', rental_id: rental.rental_id})
  await phone.press('Start Rental')
  await phone.press('Take photo')
  await phone.see(/^Remove photo/)
  await phone.press('Photo 1')
  await phone.press('Complete Inspection and Start Rental')
  await phone.see('End Rental')
  expect(rental).toMatchObject({rental_status_id: 5, drop_off_delivery: {delivery_photos: [{}, {}]}})
  // The library photo of the iPhone is in a format that only iPhones can read. The app must upload it as a JPEG.
  const stored = platform.requestsTo('PUT /uploads/*').map(({body}) => body)
  expect(stored).toEqual(stored.map(() => PICTURE))
  await phone.press('Back')
})

test('reports Bluetooth tags and positions in the background while the user is clocked in', async ({
  phone,
  platform,
}) => {
  const {device} = phone
  const {bluetoothTags} = platform.data
  await phone.press({id: 'dashboard-tile-time-cards'})
  await phone.press('Clock-in')
  await phone.type('Notes', 'Yard')
  await phone.press('Save')
  await phone.see(/^Clocked In/)

  device.setInFront(false)
  await device.moveTo({latitude: 34.5, longitude: -92.5})
  device.hear(bluetoothTags[0].advertisement)
  const tell = 'POST /trackers/:serial/ble-advertisements'
  await phone.until('the tag', () => platform.requestsTo(tell).length > 0)
  expect(platform.requestsTo(tell)[0].body).toMatchObject({latitude: 34.5, longitude: -92.5})
  const follow = 'POST /time-tracking/users/:userId/location-breadcrumbs'
  await phone.until('the position', () => platform.requestsTo(follow).length > 0)

  device.setInFront(true)
  await phone.press('Clock-out')
  await phone.see(/^Clocked Out/)
  await phone.until('the end of all background tasks', () => device.tasks.size === 0)
  await phone.press('Go back')
})

test('reports all Bluetooth tags nearby', async ({phone, platform}) => {
  const {bluetoothTags} = platform.data
  bluetoothTags.forEach(({advertisement}) => phone.device.hear(advertisement))
  const known = bluetoothTags.filter(({tracker}) => tracker)
  await phone.until('all tags', () => {
    const told = platform.requestsTo('POST /trackers/:serial/ble-advertisements')
    return new Set(told.map(({path}) => path)).size >= known.length
  })
})

test('goes back with the back button of Android, and leaves the app from the dashboard', async ({
  phone,
  kind,
}) => {
  test.skip(kind === 'ios', 'iPhones have none')
  const {device} = phone
  const goBack = () => device.tell('hardwareBackPress')
  await phone.press({id: 'dashboard-tile-work-orders'})
  await phone.press('New')
  await phone.see('Submit Work Order')
  goBack()
  await phone.gone('Submit Work Order')
  goBack()
  await phone.see(HOME)
  expect(device.isLeft).toBe(false)
  goBack()
  await phone.until('the app to be left', () => device.isLeft)
})

test('signs out, and deletes the data of the user from the phone', async ({phone}) => {
  const {secrets, storage} = phone.device.disk
  const kept = () => [...secrets, ...storage].join()
  expect(kept()).toContain('Oyelaran')
  await phone.press({id: 'drawer-header-left-icon'})
  await phone.press({id: 'logout-label'})
  await phone.see('Sign In')
  await expect
    .poll(kept)
    .toBe(
      'root,{"auth":{"user":{},"userId":"","errorMessage":"","didResetPassword":false}},UNSENT_ENTRIES,{},WORK_ORDER_PHOTOS,[]',
    )
})
