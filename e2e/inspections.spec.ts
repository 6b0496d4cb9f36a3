import {expect, pressNotification, row, signIn, test} from './fixtures'

test('an asset gets only one open inspection, even after a lost answer', async ({page, platform}) => {
  const {assets, workOrders} = platform.data
  const openInspections = () =>
    [...workOrders.values()].filter(
      ({work_order_type_id, status}) => work_order_type_id === 2 && status?.name === 'Open',
    )
  const before = openInspections()
  const {asset_id, custom_name} = [...assets.values()].find(
    asset => asset.company_id === 1854 && before.every(open => open.asset_id !== asset.asset_id),
  )!

  platform.fail('POST /work-orders', {drop: 'answer'})
  platform.fail('POST /work-orders/:id/assignments', {status: 500})
  await signIn(page)
  await page.getByTestId('dashboard-tile-inspections').click()
  const title = page.getByRole('heading', {name: /^INSP-\d+$/})
  const openInspection = async () => {
    await page.getByRole('button', {name: 'New', exact: true}).click()
    await page.getByPlaceholder('Search Items').fill(custom_name)
    await page.getByRole('button', {name: custom_name}).click()
    await page.getByRole('button', {name: `Create Inspection for ${custom_name}`}).click()
    const name = await title.textContent()
    await page.getByRole('button', {name: 'Back'}).click()
    return name!
  }
  const inspection = await openInspection()
  const message = page.getByRole('alert')
  await expect(message).toHaveText(`${inspection} is open, but you are not assigned to it.`)
  await message.click()
  expect(await openInspection()).toBe(inspection)

  await expect(row(page, custom_name)).toHaveCount(1)
  expect(openInspections().slice(before.length)).toMatchObject([
    {asset_id, user_assignments: [{user: {first_name: 'Marcus'}}]},
  ])
})

// An inspection with one failed task. Its machine has an open work order.
const INSPECTION = 84300

test('an inspection with failed items can be completed after an error or a lost answer @tablet', async ({
  page,
  platform,
}) => {
  const {entries, workOrders, statuses} = platform.data
  const inspection = workOrders.get(INSPECTION)!
  const task = inspection.work_order_task_list_items[0].items.find(item => item.task_type_id === 1)!
  Object.assign(task, {completed: false, required: true})
  const started = new Date(Date.now() - 3_600_000).toISOString()
  entries.push({
    ...entries.find(({end_date}) => !end_date)!,
    user_id: 101,
    start_date: started,
    event_type: 'ON',
    work_order_id: INSPECTION,
  })
  const clockEvents = () => platform.requestsTo('POST /time-tracking/users/:id/events')

  await signIn(page)
  await pressNotification(page, {
    routeName: 'InspectionComplete',
    routeParams: {workOrderId: INSPECTION},
  })
  await expect(page.getByText('You must complete all required tasks before proceeding!')).toBeVisible()
  Object.assign(task, {completed: true})
  await page.getByRole('button', {name: 'Try again'}).click()

  await page.getByRole('button', {name: 'Separate failed items into own work orders'}).click()
  await page.getByRole('button', {name: '+ Add failed item'}).click()
  await page.getByLabel('New Inspection Item').last().fill('Mirror is broken')
  await page.getByRole('radio', {name: 'Hard down'}).click()
  await page.getByRole('button', {name: 'Add Failed Inspection Item'}).click()
  const hours = page.getByTestId('text-input-clearable').first()
  await hours.fill('2900.5')
  await page.getByRole('checkbox', {name: 'Update asset data to hours entered?'}).click()
  await page.getByRole('radio', {name: /^Tie to/}).click()

  const complete = async () => {
    await page.getByRole('button', {name: 'Complete Inspection'}).click()
    await page.getByRole('button', {name: 'Confirm'}).click()
  }
  platform.fail('PATCH /work-orders/:id', {status: 500})
  await complete()
  await expect(page.getByText(`INSP-${INSPECTION} could not be completed. Please try again.`)).toBeVisible()
  await expect(hours).toHaveValue('2900.5')
  expect(clockEvents()).toHaveLength(0)

  platform.fail('PATCH /work-orders/:id', {drop: 'answer'})
  await complete()
  await expect(page.getByText(`Inspection ${INSPECTION} was successfully completed`)).toBeVisible()
  await expect(page.getByTestId('dashboard-tile-inspections')).toBeVisible()
  expect(inspection).toMatchObject({work_order_status_id: 3, hours_at_service: 2900.5})
  const tiedTo = workOrders.get(inspection.parent_work_order_id!)
  expect(tiedTo?.child_work_order_ids).toEqual([INSPECTION])
  const changes = platform.requestsTo('PATCH /work-orders/:id')
  expect(changes).toHaveLength(2)
  expect(changes[1].body).toMatchObject({
    closing_args: {failing_items: [{}, {description: 'Mirror is broken', severity_level_id: '2'}]},
  })
  expect(statuses.get(inspection.asset_id!)?.hours).toBe(2900.5)
  await expect.poll(clockEvents).toMatchObject([{body: {work_order_id: null}}])
})
