import type {Page} from '@playwright/test'

import {expect, pressNotification, signIn, signOut, test} from './fixtures'

/** The id of a work order with a long description and tags. No mechanic is assigned to it. */
const LEANING_MAST = 84423

async function open(page: Page, workOrderId: number) {
  await pressNotification(page, {routeName: 'WorkOrderDetailsRedesign', routeParams: {workOrderId}})
  await page.getByRole('button', {name: 'Show More'}).first().click()
}

const field = (page: Page, name: string) => page.getByRole('button', {name: new RegExp(`^${name}\\b`)})

test('work order details can be edited, and a failed change can be saved again', async ({page, platform}) => {
  const workOrder = platform.data.workOrders.get(LEANING_MAST)!
  await signIn(page, 'Dana Whitfield')
  await open(page, workOrder.id)

  await field(page, 'Branch').click()
  await page.getByRole('checkbox', {name: 'Wichita, KS'}).click()
  await page.getByRole('button', {name: 'Apply'}).click()
  await expect(field(page, 'Branch')).toHaveText(/Wichita/)

  // The server refuses the first change, and accepts it at the second press.
  const reason = 'Only the branch manager may do this.'
  platform.fail('PATCH /work-orders/:id', {status: 403, body: {message: reason}})
  await field(page, 'Severity').click()
  await page.getByRole('radio', {name: 'Hard Down'}).click()
  await page.getByRole('button', {name: 'Set Severity'}).click()
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(reason)
  await expect(page.getByRole('radio', {name: 'Hard Down'})).toBeChecked()
  expect(workOrder.severity_level?.name).toBe('Soft Down')
  await page.getByRole('button', {name: 'Set Severity'}).click()
  await expect(field(page, 'Severity')).toHaveText('Hard Down')

  await field(page, 'Scheduled Start').click()
  await page.getByRole('textbox', {name: 'Select date'}).fill('2031-05-20')
  await page.getByRole('button', {name: 'OK', exact: true}).click()
  await page.getByRole('textbox', {name: 'Select time'}).fill('14:30')
  platform.fail('* /work-orders/:id', {drop: 'request', times: 'all'}) // the app can't load the work order either
  await page.getByRole('button', {name: 'OK', exact: true}).click()
  // The dialogs for date and time are closed, so another sheet shows the chosen time and the error.
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/could not be saved/)
  platform.heal()
  await page.getByRole('button', {name: 'Save Changes'}).click()
  await expect(field(page, 'Scheduled Start')).toHaveText('May 20, 2031, 2:30 PM')

  // The server saves the change, and then the connection breaks. The app must not show this as a failure.
  await field(page, 'Solution').click()
  await page.getByRole('textbox', {name: 'Solution'}).fill('Straightened the mast.\nGreased it.')
  await page.keyboard.press('Escape')
  await page.getByRole('button', {name: 'Keep Editing'}).click()
  platform.fail('PATCH /work-orders/:id', {drop: 'answer'})
  await page.getByRole('button', {name: 'Save Changes'}).click()
  await expect(field(page, 'Solution')).toHaveText('Straightened the mast. Greased it.')

  await page.getByTestId('tags').click()
  const tag = page.getByRole('checkbox', {name: 'DOT'})
  await tag.click({trial: true}) // waits until the list stands still
  const place = await tag.boundingBox()
  platform.fail('DELETE /work-orders/:id/tags/:id', {delayMs: 600})
  await tag.click()
  await page.getByRole('checkbox', {name: 'Hydraulics'}).dispatchEvent('click') // while the first tag is being removed
  await expect(tag).not.toBeChecked()
  expect(await tag.boundingBox()).toEqual(place)
  await page.getByRole('dialog').getByRole('button', {name: 'Close'}).click()

  await page.getByRole('button', {name: 'Edit Description'}).click()
  await page.getByTestId('work-order-edit-description-input').fill('Mast leans')
  platform.fail('PATCH /work-orders/:id', {status: 500})
  await page.getByRole('button', {name: 'Save Changes'}).click()
  await expect(page.getByText('Failed to update work order description, please try again.')).toBeVisible()
  await page.getByRole('button', {name: 'Save Changes'}).click()
  await expect(page.getByTestId('work-order-edit-description-input')).toHaveCount(0)
  await expect(page.getByText('Mast leans')).toBeVisible()

  expect(workOrder).toMatchObject({
    branch: {name: 'Wichita, KS'},
    severity_level: {name: 'Hard Down'},
    scheduled_date: expect.stringMatching(/^2031-05-20T19:30/),
    solution: 'Straightened the mast.\nGreased it.',
    description: 'Mast leans',
  })
  const tags = () => workOrder.tags.map(({name}) => name)
  await expect.poll(tags).toContain('Hydraulics')
  expect(tags()).not.toContain('DOT')

  await page.reload()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  await open(page, workOrder.id)
  await expect(page.getByText('Mast leans')).toBeVisible()
  await expect(field(page, 'Scheduled Start')).toHaveText('May 20, 2031, 2:30 PM')
  await expect(field(page, 'Severity')).toHaveText('Hard Down')
})

test("saving a solution warns before it overwrites a colleague's text", async ({page, platform}) => {
  const workOrder = platform.data.workOrders.get(LEANING_MAST)!
  await signIn(page)
  await open(page, workOrder.id)
  await field(page, 'Solution').click()
  const solution = page.getByRole('textbox', {name: 'Solution'})
  await solution.fill('Greased it')
  workOrder.solution = 'Bearing replaced'
  const save = page.getByRole('button', {name: 'Save Changes'})
  await save.click()
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/^A colleague has changed this text/)
  await expect(page.getByRole('dialog').getByText('Bearing replaced')).toBeVisible()
  await solution.fill('Bearing replaced and greased')
  await save.click()
  await expect(field(page, 'Solution')).toHaveText('Bearing replaced and greased')
  expect(workOrder.solution).toBe('Bearing replaced and greased')

  // If the user has typed nothing, the form shows the colleague's new text, and closes without a question.
  await page.getByRole('button', {name: 'Edit Description'}).click()
  const description = page.getByTestId('work-order-edit-description-input')
  await description.waitFor()
  workOrder.description = 'Mast is bent'
  platform.topics.publish('activity-feed', {
    action: 'UPDATE',
    action_context: {},
    event_time: new Date().toISOString(),
    subject: 'USER',
    subject_id: '102',
    target: 'WORK_ORDER',
    target_id: String(workOrder.id),
  })
  await expect(description).toHaveValue('Mast is bent')
  await page.getByRole('button', {name: 'Back'}).last().click()
  await expect(description).toHaveCount(0)
})

test('a sheet can be closed while it is saving, and an error appears later', async ({page, platform}) => {
  await signIn(page, 'Dana Whitfield')
  await open(page, LEANING_MAST)
  await field(page, 'Severity').click()
  await page.getByRole('radio', {name: 'Hard Down'}).click()
  const refusal = {status: 403, body: {message: 'Only the branch manager may do this.'}, delayMs: 4000}
  platform.fail('PATCH /work-orders/:id', refusal)
  await page.clock.install()
  await page.getByRole('button', {name: 'Set Severity'}).click()
  await expect.poll(() => platform.requestsTo('PATCH /work-orders/:id')).toHaveLength(1)
  await page.clock.fastForward(10_000)
  await page.getByRole('button', {name: 'Continue without waiting'}).click()
  await page.getByRole('dialog').getByRole('button', {name: 'Close'}).click()
  const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
  await question.getByText('Leave', {exact: true}).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByTestId('toast')).toHaveText(refusal.body.message)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(field(page, 'Severity')).toHaveText('Soft Down')
})

test('"Join Work Order" assigns the user only once after a lost answer', async ({page, platform}) => {
  const workOrder = platform.data.workOrders.get(LEANING_MAST)!
  platform.fail('GET /topics/*', {status: 503, times: 'all'}) // otherwise, live changes would show the assignment
  await signIn(page)
  await open(page, workOrder.id)
  await field(page, 'Assigned').click()

  platform.fail('POST /work-orders/:id/assignments', {drop: 'answer'})
  platform.fail('GET /work-orders/:id', {status: 503, times: 'all'})
  await page.getByRole('button', {name: 'Join Work Order'}).click()
  await expect(page.getByRole('alert')).toBeVisible()
  await expect.poll(() => platform.requestsTo(`GET /work-orders/${workOrder.id}`).at(-1)?.status).toBe(503)
  platform.heal('GET /work-orders/:id')
  await page.getByRole('button', {name: 'Join Work Order'}).click()
  await page.getByRole('button', {name: 'Leave Work Order'}).waitFor()
  expect(workOrder.user_assignments).toHaveLength(1)

  await page.getByRole('button', {name: 'Leave Work Order'}).click()
  await expect.poll(() => workOrder.user_assignments[0].end_date).toBeTruthy()
  await page.waitForTimeout(300)
  await expect(page.getByRole('alert')).toHaveCount(0) // a message would move the list under the finger
  // Mechanics may not load the list of all users, so the app must not request it.
  expect(platform.requestsTo('GET /companies/:id/users')).toHaveLength(0)
})

test('driver notes of a returned machine are not shown to other companies', async ({page, platform}) => {
  const {rentals, workOrders} = platform.data
  const workOrder = workOrders.get(LEANING_MAST)!
  const rental = rentals.get(workOrder.work_order_originator!.originator_id!)!
  rental.return_delivery!.delivery_details!.notes = 'Leans to the left'
  const photos = page.getByRole('button', {name: 'View Driver Photos'})

  await signIn(page, 'Priya Raman')
  platform.fail('GET /rentals/:id', {status: 500, times: 'all'})
  await open(page, workOrder.id)
  const retry = page.getByRole('button', {name: "The driver's notes could not be loaded.: Try again"})
  await retry.waitFor()
  platform.heal()
  await retry.click()
  await expect(page.getByText('Driver notes: Leans to the left')).toBeVisible()
  await photos.click()
  await expect(page.getByText('Initial Dropoff')).toBeVisible()
  await page.getByRole('button', {name: 'Next photo'}).click()
  await expect(page.getByText('Final Return')).toBeVisible()
  await page.getByRole('button', {name: 'Close photo'}).click()
  await page.getByRole('button', {name: 'Back'}).click()
  await signOut(page)

  // Mechanics see photos only of the machine's latest rental. So the work order must come from this rental.
  await signIn(page)
  await open(page, workOrder.id)
  await expect(photos).toBeVisible()
  await page.getByRole('button', {name: 'Back'}).click()
  workOrder.work_order_originator!.originator_id = rental.rental_id - 1
  await open(page, workOrder.id)
  await expect(page.getByText('Driver notes: --')).toBeVisible()
  await expect(photos).toHaveCount(0)
  await page.getByRole('button', {name: 'Back'}).click()
  await signOut(page)

  const askedBefore = platform.requestsTo('GET /v2/assets/:id').length
  const theirs = [...workOrders.values()].find(
    ({asset, branch, work_order_originator}) =>
      asset?.company_id === 4410 && branch && work_order_originator?.originator_type_id === 7,
  )!
  await signIn(page, 'Owen Castellano')
  await open(page, theirs.id)
  await expect(page.getByText('Driver notes')).toHaveCount(0)
  expect(platform.requestsTo('GET /v2/assets/:id')).toHaveLength(askedBefore)
})

test('a work order reloads when the connection is back, and retries if that fails', async ({
  page,
  platform,
  context,
}) => {
  const workOrder = platform.data.workOrders.get(LEANING_MAST)!
  const loads = () => platform.requestsTo(`GET /work-orders/${workOrder.id}`)
  await signIn(page)
  await open(page, workOrder.id)
  await expect(page.getByText('Scheduled Start')).toBeVisible()
  expect(loads()).toHaveLength(1)

  await context.setOffline(true)
  workOrder.description = 'Mast is bent'
  // The phone is online again, but the first request still fails.
  platform.fail(`GET /work-orders/${workOrder.id}`, {status: 503})
  await expect(page.getByText('No internet connection')).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByText('Mast is bent')).toBeVisible()
  expect(loads()).toHaveLength(3)
})

test('notifications open the map, similar issues or knowledge base of a work order, or show an error', async ({
  page,
  platform,
}) => {
  const {workOrders, statuses} = platform.data
  const {id, asset} = [...workOrders.values()].findLast(
    one => one.branch_id === 1 && one.asset?.equipment_model && statuses.get(one.asset_id!)?.location,
  )!
  const press = (routeName: string, routeParams: object) =>
    pressNotification(page, {routeName, routeParams: {workOrderId: id, ...routeParams}})
  await signIn(page)

  // The app has not loaded anything of this work order yet.
  await press('WorkOrderDetailsAssetMap', {assetId: asset!.asset_id})
  await expect(page.getByTestId(`asset-marker-${asset!.asset_id}`)).toBeVisible()

  await press('SimilarIssues', {})
  await expect(page.getByText('Pull Down To Refresh')).toBeVisible()

  await press('WorkOrderKnowledgeBase', {make: asset!.make!.name, model: asset!.model})
  await expect(page.getByRole('heading', {name: 'Knowledge Base'})).toBeVisible()
  const [search] = platform.requestsTo('GET /work-orders-knowledge-base')
  expect(search.query.query).toBe(`${asset!.make!.name} ${asset!.model}`)

  const theirs = [...workOrders.values()].find(one => one.branch?.company_id === 4410)!
  await press('WorkOrderDetailsRedesign', {workOrderId: theirs.id})
  await expect(page.getByText('This work order belongs to another company.')).toBeVisible()
  await expect(page.getByRole('button', {name: 'Try again'})).toHaveCount(0)
})

test('a parent inspection and its child work order link to each other', async ({page, platform}) => {
  const child = [...platform.data.workOrders.values()].find(
    ({parent_work_order_id, branch_id}) => parent_work_order_id && branch_id === 1,
  )!
  await signIn(page)
  await open(page, child.id)
  await page.getByRole('button', {name: `Parent Inspection: INSP-${child.parent_work_order_id}`}).click()
  await expect(page.getByRole('heading', {name: `INSP-${child.parent_work_order_id}`})).toBeVisible()
  await page.getByRole('button', {name: 'Show More'}).first().click()
  await page.getByRole('button', {name: `Child Work Order: WO-${child.id}`}).click()
  await expect(page.getByRole('heading', {name: `WO-${child.id}`})).toBeVisible()
})

test('starting time on a work order assigns the user to it', async ({page}) => {
  await signIn(page)
  await open(page, LEANING_MAST)
  await expect(field(page, 'Assigned')).toHaveText('None')
  await page.getByRole('button', {name: 'Start time'}).click()
  await page.getByRole('button', {name: 'Job'}).click()
  await page.getByRole('button', {name: /^Night shift lighting/}).click()
  await page.getByRole('button', {name: 'Work Code'}).click()
  await page.getByRole('button', {name: /^Field repair/}).click()
  await page.getByRole('button', {name: 'Save'}).click()
  await expect(field(page, 'Assigned')).toHaveText('Marcus Oyelaran')
})

test('the home button does not cover "Complete Work Order"', async ({page}) => {
  await signIn(page)
  await open(page, LEANING_MAST)
  const home = page.getByTestId('home-button-pressable')
  const complete = page.getByRole('button', {name: 'Complete Work Order'})
  await expect(home).toBeVisible()
  // The home button is hidden while the page scrolls, so this waits until it is visible again.
  await expect(async () => {
    const {y, height} = (await home.boundingBox())!
    expect(y + height).toBeLessThan((await complete.boundingBox())!.y)
  }).toPass()
  await home.click()
  await expect(complete).toHaveCount(0)
})
