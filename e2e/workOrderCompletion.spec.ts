import type {Locator, Page} from '@playwright/test'

import type {WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'

import {announce} from '../local-platform/activityFeed'
import type {LocalPlatform} from '../local-platform/server'
import {expect, findOpen, OPEN_TASK, openApp, pressNotification, row, signIn, test} from './fixtures'

const PATCH = 'PATCH /work-orders/:id'
const NOT_COMPLETED = /could not be completed. Please try again.$/

/** Prepares an open work order of Marcus that can be completed: it has a machine, one note and no tasks. */
function seedWorkOrder(platform: LocalPlatform, type = 1) {
  const workOrder = findOpen(platform, type)
  const note = {id: 1, work_order_note_id: 1, note: 'Heard it', creator: null, archived_date: null}
  workOrder.description = 'Pump whines'
  workOrder.notes = [{...note, date_created: workOrder.date_created}]
  workOrder.work_order_task_list_items = []
  return workOrder
}

/** Gives the work order two unanswered tasks of the kind "pass or fail". */
function seedStateTasks(workOrder: WorkOrder) {
  const [guard, brakes] = ['Guard', 'Brakes'].map((display_name, index): WorkOrderTaskItem => ({
    ...OPEN_TASK,
    id: index + 1,
    task_type_id: 2,
    work_order_state_item_id: index + 1,
    display_name,
  }))
  workOrder.work_order_task_list_items = [
    {task_list_id: 1, name: 'Before', description: '', items: [guard, brakes]},
  ]
  return {guard, brakes}
}

async function openDetails(page: Page, tile = 'work-orders') {
  await signIn(page)
  await page.getByTestId(`dashboard-tile-${tile}`).click()
  await row(page, 'Pump whines').click()
}

const completeButton = (place: Page | Locator) => place.getByRole('button', {name: /^Complete (Work|Insp)/})
const form = (page: Page) => page.getByRole('dialog', {name: /^Complete WO-/})
const hours = (page: Page) => page.getByLabel(/^Hours At Service/).first()

/** Opens the form that completes the work order, and enters the machine's hours. */
async function enterHours(page: Page, reading: string) {
  await completeButton(page).click()
  await hours(page).fill(reading)
}

async function expectClosed(page: Page) {
  await expect(page.getByText(/^Closed on/)).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByRole('button', {name: /^Complete/})).toHaveCount(0)
}

test('completing a work order requires one note and all tasks, and stops its running time @tablet', async ({
  page,
  platform,
}) => {
  const workOrder = seedWorkOrder(platform)
  const {brakes} = seedStateTasks(workOrder)
  Object.assign(brakes, {work_order_state_item_type_id: 1})
  const {notes} = workOrder
  workOrder.notes = []
  const {data} = platform
  data.entries.push({
    ...data.entries.find(({end_date}) => !end_date)!,
    user_id: 101,
    start_date: new Date(Date.now() - 3_600_000).toISOString(),
    event_type: 'ON',
    work_order_id: workOrder.id,
  })

  platform.fail('GET /time-tracking/users/:id/status', {status: 503, times: 'all'})
  await openDetails(page)
  await completeButton(page).click()
  await expect(page.getByText('You must complete all required tasks before proceeding!')).toBeVisible()
  await expect(page.getByRole('button', {name: 'Guard'})).toBeInViewport()
  // The answer of the task is still being sent when the user presses the button again.
  platform.fail('PATCH /work-order-state-items/:id', {delayMs: 1500})
  await page.getByRole('button', {name: 'Guard'}).click()
  await page.getByRole('radio', {name: 'Pass'}).first().click()
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  await completeButton(page).click()
  await expect(page.getByText('You must have at least one note!')).toBeVisible()
  await expect(page.getByRole('button', {name: 'Add Update'})).toBeInViewport()
  workOrder.notes = notes
  const openOfMachine = await page.getByText(/^\d+ Work Order\(s\)/).textContent()
  await enterHours(page, '2900,5')
  await page.getByRole('checkbox', {name: 'Update asset data to hours entered?'}).click()
  platform.heal() // Until now, the app could not load whether the user's time is running.
  await completeButton(form(page)).click()

  await expectClosed(page)
  await expect(page.getByText(openOfMachine!)).toHaveCount(0)
  expect(platform.requestsTo(PATCH)).toMatchObject([
    {body: {work_order_status_id: 3, hours_at_service: 2900.5, closing_args: {asset_hours: 2900.5}}},
  ])
  expect(data.statuses.get(workOrder.asset_id!)?.hours).toBe(2900.5)
  await expect
    .poll(() => platform.requestsTo('POST /time-tracking/users/:id/events'))
    .toMatchObject([{body: {work_order_id: null}}])
})

test('a failed completion keeps the entries of the form, and can be sent again', async ({page, platform}) => {
  const workOrder = seedWorkOrder(platform)
  await openDetails(page)
  await completeButton(page).click()
  await expect(hours(page)).toBeVisible()

  // A colleague deletes the only note.
  workOrder.notes = []
  announce({platform, user: platform.data.users.get(102)!}, workOrder, {})
  await page.getByLabel('You must have at least 1 note:').first().fill(' Bearing replaced ')
  await hours(page).fill('900')
  platform.fail('POST /work-orders/:id/notes', {drop: 'answer'})
  platform.fail(PATCH, {status: 409, body: {message: 'The branch is counting stock.'}})
  await completeButton(form(page)).click()
  await expect(page.getByRole('alert')).toHaveText('The branch is counting stock.')
  await expect(hours(page)).toHaveValue('900')

  platform.fail(PATCH, {delayMs: 1500})
  await completeButton(form(page)).click()
  await page.keyboard.press('Escape')
  await page
    .getByRole('alertdialog', {name: 'Leave without waiting?'})
    .getByText('Leave', {exact: true})
    .click()
  await expect(form(page)).toHaveCount(0)
  await expectClosed(page)
  expect(workOrder.notes).toMatchObject([{note: 'Bearing replaced'}])
  expect(workOrder.hours_at_service).toBe(900)
})

test('a completed work order stays closed, even if a reload returns old data', async ({page, platform}) => {
  const workOrder = seedWorkOrder(platform)
  await openDetails(page)
  await enterHours(page, '900')
  platform.fail('GET /work-orders/:id', {}) // lets one request succeed: the app's check before it sends
  platform.fail('GET /work-orders/:id', {status: 200, body: structuredClone(workOrder), delayMs: 500})
  platform.fail('GET /users/:id/work-order-user-assignments', {status: 503, times: 'all'})
  await completeButton(form(page)).click()
  await expectClosed(page)
  await page.waitForTimeout(1000)
  await expectClosed(page)
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(row(page, 'Pump whines')).toContainText('Closed: ')
})

test('a retry after a lost answer does not complete a work order twice', async ({page, platform}) => {
  const workOrder = seedWorkOrder(platform)
  await openDetails(page)
  await enterHours(page, '900')

  await page.clock.install()
  platform.fail(PATCH, {delayMs: 120_000})
  await completeButton(form(page)).click()
  await expect.poll(() => platform.requestsTo(PATCH)).toHaveLength(1)
  // Whoever doesn't wait can't change an entry either: the change would be lost if the answer still comes.
  await page.clock.fastForward(11_000)
  await page.getByText('Continue without waiting').click()
  await expect(form(page).getByRole('progressbar')).toBeVisible()
  await page.clock.fastForward(50_000)
  await expect(page.getByText(NOT_COMPLETED)).toBeVisible()
  await expect(hours(page)).toHaveValue('900')
  expect(workOrder.work_order_status_id).toBe(1)

  platform.fail(PATCH, {drop: 'answer'})
  platform.fail('GET /work-orders/:id', {times: 2}) // lets two requests succeed: the app's checks before it sends
  platform.fail('GET /work-orders/:id', {drop: 'request', times: 'all'})
  await completeButton(form(page)).click()
  await expect(page.getByText(NOT_COMPLETED)).toBeVisible()
  await expect(hours(page)).toHaveValue('900')
  platform.heal()
  await completeButton(form(page)).click()
  await expectClosed(page)
  expect(platform.requestsTo(PATCH)).toHaveLength(2)
})

test('completing a work order that a colleague has closed shows a message, and keeps the entries', async ({
  page,
  platform,
  browser,
}) => {
  const workOrder = seedWorkOrder(platform)
  await openDetails(page)
  await enterHours(page, '900')

  const colleague = await browser.newPage()
  await openApp(colleague, platform)
  await signIn(colleague, 'Dana')
  await pressNotification(colleague, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(workOrder.id)},
  })
  await enterHours(colleague, '880')
  await completeButton(form(colleague)).click()
  await expectClosed(colleague)
  await colleague.close()

  await completeButton(form(page)).click()
  await expect(page.getByRole('alert')).toContainText(
    `WO-${workOrder.id} has been completed in the meantime.`,
  )
  await expect(hours(page)).toHaveValue('900')
  await page.keyboard.press('Escape')
  await page.getByRole('button', {name: 'Discard'}).click()
  await expectClosed(page)
  await expect(page.getByText('Changed by Dana Whitfield')).toBeVisible()
  expect(workOrder.hours_at_service).toBe(880)
})

test('an inspection cannot be completed while a failed task has no photo', async ({page, platform}) => {
  const inspection = seedWorkOrder(platform, 2)
  const {guard, brakes} = seedStateTasks(inspection)
  Object.assign(guard, {work_order_state_item_type_id: 1})
  Object.assign(brakes, {work_order_state_item_type_id: 2})
  await openDetails(page, 'inspections')
  await completeButton(page).click()
  await expect(page.getByText('You must complete all required tasks before proceeding!')).toBeVisible()

  // A colleague adds the required photo.
  Object.assign(brakes, {photos: [{url: 'brakes.jpg'}]})
  await completeButton(page).click()
  await page.getByRole('button', {name: /Edit failed items/}).click()
  await expect(page.getByRole('button', {name: /^Remove/})).toHaveAccessibleName('Remove Brakes')
})

const KNOWLEDGE_BASE = 'GET /work-orders-knowledge-base'

/** Scrolls until the element is visible, and collects the titles of all entries on the way. */
async function readEntries(page: Page, until: Locator, titles = new Set<string>()) {
  const entry = page.getByRole('heading', {name: /^WO-/})
  await entry.first().hover()
  for (let isInSight = false; !isInSight;) {
    isInSight = await until.isVisible()
    const shown = await entry.allTextContents()
    expect(new Set(shown).size).toBe(shown.length)
    shown.forEach(title => titles.add(title))
    await page.mouse.wheel(0, 600)
    await page.waitForTimeout(50)
  }
  return titles
}

test('the knowledge base lists each entry once after errors and late answers', async ({page, platform}) => {
  const workOrder = seedWorkOrder(platform)
  const {make, model} = workOrder.asset!
  const rattling = [...platform.data.workOrders.values()]
    .filter(one => one.solution && one.branch?.company_id === workOrder.branch?.company_id)
    .slice(0, 45)
  for (const one of rattling) one.description = `${make?.name} ${model} rattles`
  Object.assign(workOrder, {
    description: `Pump whines, ${make?.name} ${model} rattles`,
    solution: 'Bolt. New bolt',
  })

  await openDetails(page)
  // The answer to the first search arrives after the answer to the second one.
  platform.fail(KNOWLEDGE_BASE, {delayMs: 1500})
  await page.getByRole('button', {name: 'Knowledge Base'}).click()
  await page.getByPlaceholder('Search...').fill(' rattles ')
  await page.getByRole('button', {name: 'View Work Order'}).first().waitFor()
  await page.waitForTimeout(1500)

  platform.fail(KNOWLEDGE_BASE, {status: 500})
  const tryAgain = page.getByRole('button', {name: 'Try again'})
  const entries = await readEntries(page, tryAgain)
  await tryAgain.click()
  await expect(tryAgain).toHaveCount(0)
  const last = page.getByRole('heading', {name: `WO-${workOrder.id}`})
  await readEntries(page, last, entries)
  expect(entries.size).toBe(46)
  const search = {query: `${make?.name} ${model} rattles`, match_all: 'true'}
  expect(platform.requestsTo(KNOWLEDGE_BASE).map(({query}) => query)).toMatchObject([
    {page_number: '1', query: `${make?.name} ${model}`},
    ...['1', '2', '2', '3'].map(page_number => ({page_number, ...search})),
  ])

  // The last entry is the work order from which the user has come. The app returns to it, and doesn't open it twice.
  await page.getByRole('button', {name: 'View Work Order'}).last().click()
  await expect(page.getByRole('heading', {name: 'Asset Data'})).toBeVisible()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(row(page, 'Pump whines')).toBeVisible()
})

test('"Back" returns from a similar issue to the original work order', async ({page, platform}) => {
  const workOrder = seedWorkOrder(platform)
  const other = [...platform.data.workOrders.values()].find(one => one.solution && one.branch_id === 1)!
  const manual = {...workOrder.work_order_originator!, originator_type_id: 4}
  Object.assign(workOrder, {work_order_originator: manual})
  Object.assign(other, {description: 'Whined too', asset: workOrder.asset, work_order_originator: manual})

  await openDetails(page)
  await page.getByText('Show More Details').click()
  await page.getByRole('button', {name: 'Similar Issues: View'}).click()
  await expect(page.getByText('Pull Down To Refresh')).toBeVisible()
  await expect(row(page, 'Pump whines').filter({visible: true})).toHaveCount(0)
  await row(page, 'Whined too').filter({visible: true}).click()
  for (const title of [`WO-${other.id}`, 'Similar Issues', `WO-${workOrder.id}`]) {
    await expect(page.getByRole('heading', {name: title, exact: true})).toBeVisible()
    await page.getByRole('button', {name: 'Back'}).click()
  }
  await expect(row(page, 'Pump whines')).toBeVisible()
})
