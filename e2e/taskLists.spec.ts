import type {Page} from '@playwright/test'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'

import {announce} from '../local-platform/activityFeed'
import {expect, OPEN_TASK, row, signIn, test} from './fixtures'
import {expectTask, seedTasks, openTask} from './tasks'

const close = (page: Page) => page.getByRole('button', {name: 'CLOSE', exact: true}).click()

test('answering a task saves it and opens the next task @tablet', async ({page, platform}) => {
  const {guard, cleaned, damage} = seedTasks(platform)
  await openTask(page, 'Guard')
  await expect(page.getByRole('button', {name: 'Add photo'}).first()).toBeInViewport({ratio: 1})
  await page.getByRole('radio', {name: 'Pass'}).click()
  await expectTask(page, 'Cleaned')
  await page.getByRole('checkbox', {name: 'Mark as Complete'}).click()
  await expectTask(page, 'Damage')
  await expect(page.getByText('0 of 2 Tasks Completed')).toBeVisible()

  // The next task appears when the user pauses. If they continue to type, the task with their text returns.
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await expectTask(page, 'Fueled')
  await page.keyboard.type(' hood')
  await expectTask(page, 'Damage')
  await expectTask(page, 'Fueled')
  await expect(page.getByText('1 of 2 Tasks Completed')).toBeVisible()
  await expect.poll(() => damage).toMatchObject({text: 'Scratched hood'})
  expect([guard, cleaned]).toMatchObject([{work_order_state_item_type_id: 1}, {completed: true}])
  await close(page)
  await expect(page.getByText('2 / 2 tasks completed')).toBeVisible()
})

test('a long task list opens at the first unanswered task', async ({page, platform}) => {
  const {workOrder, damage} = seedTasks(platform)
  workOrder.work_order_task_list_items[0].items = Array.from({length: 60}, (_, index) => {
    const id = index + 1
    const isDone = id < 30
    const text = isDone ? 'Fine' : null
    return {...damage, id, work_order_text_item_id: id, display_name: `Step ${id}`, text, finished: isDone}
  })
  await openTask(page, 'Step 30')
  await page.getByLabel('Answer: Step 30').fill('Worn')
  await expectTask(page, 'Step 31')
})

test('a double tap on an answer does not answer the next task', async ({page, platform}) => {
  const {workOrder, guard} = seedTasks(platform)
  const brakes = {...guard, id: 2, work_order_state_item_id: 2, display_name: 'Brakes'}
  workOrder.work_order_task_list_items[0].items = [guard, brakes]
  await openTask(page, 'Guard')
  const pass = page.getByRole('radio', {name: 'Pass'})
  // The page itself taps: on a busy machine, Playwright's second tap may come too late for a double tap.
  await pass.first().evaluate(async (button: HTMLElement) => {
    const {x, y} = button.getBoundingClientRect()
    const at = {bubbles: true, clientX: x + 20, clientY: y + 20}
    const tap = () => {
      const target = document.elementFromPoint(at.clientX, at.clientY)!
      for (const type of ['pointerdown', 'pointerup', 'click'])
        target.dispatchEvent(new PointerEvent(type, at))
    }
    tap()
    await new Promise(resolve => setTimeout(resolve, 200))
    tap()
  })
  await expectTask(page, 'Brakes')
  await pass.last().click()
  await expectTask(page, 'Damage')
  expect(platform.requestsTo('PATCH /work-order-state-items/:id')).toHaveLength(2)
})

test('choosing an option opens the next task, and a task can be opened while another one closes', async ({
  page,
  platform,
}) => {
  const {workOrder, guard, cleaned} = seedTasks(platform)
  const oil: WorkOrderTaskItem = {
    ...OPEN_TASK,
    id: 1,
    task_type_id: 4,
    work_order_single_select_item_id: 1,
    selection_id: null,
    selection_options: [{id: 1, work_order_single_select_option_id: 1, display_name: 'Synthetic'}],
    display_name: 'Oil',
  }
  workOrder.work_order_task_list_items[0].items = [oil, guard, cleaned]
  await openTask(page, 'Oil')
  await page.getByRole('button', {name: /^Oil: /}).click()
  await page.getByRole('button', {name: 'Synthetic'}).click()
  await expect(page.getByRole('heading', {name: 'Guard'})).toBeInViewport({ratio: 1, timeout: 1200})

  await close(page)
  await page.getByTestId('task-1-1').dispatchEvent('click') // while the previous task is still closing
  await expectTask(page, 'Cleaned')
  expect(oil).toMatchObject({selection_id: 1})
})

test('a sheet closes when the user swipes it down by its handle or its title', async ({page, platform}) => {
  seedTasks(platform)
  await openTask(page, 'Guard')
  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: {x: number; y: number}[]) =>
    screen.send('Input.dispatchTouchEvent', {type, touchPoints})
  const sheet = page.getByRole('dialog').last()
  for (const part of [sheet.getByRole('button', {name: 'Close', exact: true}), sheet.getByRole('heading')]) {
    await page.getByRole('button', {name: 'Add photo'}).first().tap()
    await expect(page.getByRole('dialog')).toHaveCount(2)
    const {x, y, width} = (await part.boundingBox())!
    await touch('touchStart', {x: x + width / 2, y: y + 10})
    for (let way = 10; way <= 150; way += 10) await touch('touchMove', {x: x + width / 2, y: y + 10 + way})
    await touch('touchEnd')
    await expect(page.getByRole('dialog')).toHaveCount(1)
  }
})

test('the next task list does not open while an answer is being typed', async ({page, platform}) => {
  const {workOrder, guard, cleaned, damage} = seedTasks(platform)
  const [before, after] = workOrder.work_order_task_list_items
  Object.assign(before, {items: [guard, damage]})
  Object.assign(after, {items: [cleaned]})
  await openTask(page, 'Damage')
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await expect(page.getByText('Successfully Saved!')).toBeVisible()
  await page.keyboard.type(' hood')
  await expect.poll(() => damage).toMatchObject({text: 'Scratched hood'})
  expect(cleaned).toMatchObject({completed: false})
})

test('a typed answer is kept if its task is closed or the server refuses it', async ({page, platform}) => {
  const {damage} = seedTasks(platform)
  await openTask(page, 'Damage')
  const answer = page.getByLabel('Answer: Damage')
  platform.fail('PATCH /work-order-text-items/:id', {delayMs: 3000})
  await answer.fill('Scratch')
  await expect(page.getByText('Saving Changes!')).toBeVisible()
  await answer.fill('Scratched')
  await close(page)
  await page.getByText('Show More').last().click()
  await page.getByRole('button', {name: 'Damage'}).click()
  await expectTask(page, 'Damage')
  await expect(answer).toBeInViewport({ratio: 1}) // the app doesn't move on to the next task
  await close(page)
  await expect.poll(() => damage).toMatchObject({text: 'Scratched'})

  platform.fail('PATCH /work-order-text-items/:id', {
    status: 409,
    body: {message: 'The branch is counting stock.'},
  })
  await page.getByRole('button', {name: 'Damage'}).click()
  await answer.fill('Scratched, and a dent')
  await close(page)
  await page.getByRole('button', {name: 'What you entered for “Damage” is not saved yet'}).click()
  await expect(answer).toHaveValue('Scratched, and a dent')
  await expect(page.getByRole('dialog').getByText('The branch is counting stock.')).toBeVisible()
  await page.getByRole('button', {name: 'Try again', exact: true}).click()
  await expect(page.getByText('Successfully Saved!')).toBeVisible()
  expect(damage).toMatchObject({text: 'Scratched, and a dent'})
  expect(platform.requestsTo('PATCH /work-order-text-items/:id')).toHaveLength(4)
})

test('a task stays completed if the server refuses to undo it', async ({page, platform}) => {
  const {cleaned} = seedTasks(platform)
  Object.assign(cleaned, {completed: true})
  await openTask(page, 'Guard')
  await close(page)
  await page.getByText('Show More').last().click()
  await page.getByRole('button', {name: 'Cleaned'}).click()

  platform.fail('PATCH /work-order-checklist-items/:id', {status: 403, delayMs: 500, times: 2})
  await page.getByRole('checkbox', {name: 'Completed'}).click()
  await expect(page.getByRole('checkbox', {name: 'Mark as Complete'})).toBeVisible()
  await expect(page.getByRole('checkbox', {name: 'Completed'})).toBeVisible()
  await expectTask(page, 'Cleaned')

  await page.getByRole('checkbox', {name: 'Completed'}).click()
  await close(page)
  await expect(page.getByText('Cleaned: You do not have permission to perform this action.')).toBeVisible()
  await page.waitForTimeout(300)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('tasks can be answered offline, and an answer that the server cannot store can be discarded', async ({
  page,
  context,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await context.setOffline(true)
  await page.getByRole('radio', {name: 'Fail'}).click()
  await expect(page.getByRole('button', {name: 'Photo required'})).toBeVisible()
  await page.getByRole('radio', {name: 'Pass'}).click()
  await expectTask(page, 'Cleaned')
  await page.getByRole('checkbox', {name: 'Mark as Complete'}).click()
  await expectTask(page, 'Damage')
  await close(page)
  await expect(page.getByText('2 answers are not sent yet. Ambrel keeps trying.')).toBeVisible()
  await expect(page.getByRole('button', {name: 'Discard', exact: true})).toHaveCount(0)
  await expect(page.getByText('2 / 2 tasks completed')).toBeVisible()

  // If the server can't store an answer, the user can discard it. Otherwise the work order could never be completed.
  platform.fail('PATCH /work-order-checklist-items/:id', {status: 500, times: 'all'})
  await context.setOffline(false)
  await expect(page.getByText('1 answer is not sent yet.')).toBeVisible()
  expect(guard).toMatchObject({work_order_state_item_type_id: 1})
  await page.getByRole('button', {name: 'Discard', exact: true}).click()
  await page.getByRole('alertdialog').getByRole('button', {name: 'Discard', exact: true}).click()
  await expect(page.getByText('1 / 2 tasks completed')).toBeVisible()
  await expect(page.getByText('not sent yet')).toHaveCount(0)
})

test('an offline answer can be corrected, also while the app is retrying it', async ({
  page,
  context,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await context.setOffline(true)
  await page.getByRole('radio', {name: 'Fail'}).click()
  await expect(page.getByRole('dialog').getByText('Not sent yet. Ambrel keeps trying.')).toBeVisible()
  platform.fail('GET /work-orders/:id', {delayMs: 6000, times: 'all'})
  const looks = () => platform.requestsTo('GET /work-orders/:id').length
  const earlierLooks = looks()
  await context.setOffline(false)
  await expect.poll(looks).toBeGreaterThan(earlierLooks)
  await page.getByRole('radio', {name: 'N/A'}).click({timeout: 3000})
  platform.heal()
  await expect.poll(() => guard).toMatchObject({work_order_state_item_type_id: 3})
  await expect(page.getByRole('radio', {name: 'N/A'})).toBeChecked()
})

test("a colleague's answer does not replace the text that is being typed", async ({page, platform}) => {
  const {workOrder, guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await page.getByRole('button', {name: 'Note'}).first().click()
  const note = page.getByLabel('Note: Guard')
  await note.pressSequentially('Bent at ')

  Object.assign(guard, {work_order_state_item_type_id: 1})
  announce({platform, user: platform.data.users.get(102)!}, workOrder, {})
  await expect(page.getByText('1 of 2 Tasks Completed')).toBeVisible()
  await note.pressSequentially('the hinge')
  await expect(note).toHaveValue('Bent at the hinge')
  await page.getByRole('button', {name: 'Note'}).first().click()
  await expect(page.getByRole('radio', {name: 'Pass'})).toBeChecked()
  await expect.poll(() => guard.note).toBe('Bent at the hinge')
})

test("an answer typed offline is sent later, but does not overwrite a colleague's newer answer", async ({
  page,
  context,
  platform,
}) => {
  const {damage} = seedTasks(platform)
  await openTask(page, 'Damage')
  const answer = page.getByLabel('Answer: Damage')
  await context.setOffline(true)
  await answer.fill('Scratched')
  await expect(page.getByRole('dialog').getByText('Not sent yet. Ambrel keeps trying.')).toBeVisible()
  await context.setOffline(false)
  await expect.poll(() => damage).toMatchObject({text: 'Scratched'})

  await context.setOffline(true)
  await answer.fill('Scratched, and a dent')
  await expect(page.getByRole('dialog').getByText('Not sent yet. Ambrel keeps trying.')).toBeVisible()
  Object.assign(damage, {text: 'Hood is bent', user: {user_id: 102}})
  await page.clock.install()
  await page.clock.fastForward(60_000)
  await context.setOffline(false)
  await expect(page.getByRole('dialog').getByText('Hood is bent')).toBeVisible()
  expect(damage).toMatchObject({text: 'Hood is bent'})
  await answer.fill('Hood is bent and scratched')
  await page.getByRole('button', {name: 'Try again', exact: true}).click()
  await expect.poll(() => damage).toMatchObject({text: 'Hood is bent and scratched'})
})

test('a task list is added only once, even if the answer gets lost', async ({page, platform}) => {
  const {workOrder} = seedTasks(platform)
  workOrder.work_order_task_list_items = []
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Pump whines').click()
  await expect(page.getByText('No Task Lists')).toBeVisible()
  await page.getByRole('button', {name: 'Add Task List'}).click()
  await page.getByRole('button', {name: 'Truck and Trailer Check'}).click()

  platform.fail('POST /work-orders/:id/task-lists', {status: 403})
  await page.getByRole('button', {name: 'Select'}).click()
  await expect(page.getByRole('alert')).toHaveText('You do not have permission to perform this action.')

  platform.fail('POST /work-orders/:id/task-lists', {drop: 'answer'})
  platform.fail('GET /work-orders/:id', {drop: 'request', times: 'all'})
  await page.getByRole('button', {name: 'Select'}).click()
  await expect(page.getByRole('alert')).toHaveText('Your change could not be saved. Please try again.')
  platform.heal()
  await page.getByRole('button', {name: 'Select'}).click()
  await expect(page.getByText('0 / 6 tasks completed')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByRole('alert')).toHaveCount(0)
  expect(platform.requestsTo('POST /work-orders/:id/task-lists')).toHaveLength(2)

  // Another one isn't offered a second time while the work order is still being loaded.
  platform.fail('GET /work-orders/:id', {delayMs: 3000, times: 'all'})
  const offered = (name: string) => page.getByRole('button', {name})
  await offered('Add Task List').click()
  await offered('Service, 250 Hours').click()
  platform.fail('POST /work-orders/:id/task-lists', {delayMs: 1000})
  await offered('Select').click()
  await expect(page.getByRole('dialog').getByRole('progressbar')).toBeVisible()
  await offered('Close').click({trial: true}) // nobody is locked in while the server gives no answer
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await offered('Add Task List').click()
  await expect(offered('Make Ready')).toBeVisible()
  await expect(offered('Service, 250 Hours')).toHaveCount(0)

  // Nor is one added a second time that the work order could not show.
  platform.heal()
  platform.fail('GET /work-orders/:id', {status: 503, times: 'all'})
  await offered('Make Ready').click()
  await offered('Select').click()
  await expect(page.getByRole('alert')).toHaveText('Your change could not be saved. Please try again.')
  platform.heal()
  await offered('Select').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(platform.requestsTo('POST /work-orders/:id/task-lists')).toHaveLength(4)
})
