import type {Locator, Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {expect, findOpen, pressNotification, signIn, test} from './fixtures'

/** Opens a work order of Marcus that can be completed at once. */
async function openFinishedWork(page: Page, platform: LocalPlatform) {
  const workOrder = findOpen(platform)
  const note = {id: 1, work_order_note_id: 1, note: 'Heard it', creator: null, archived_date: null}
  workOrder.notes = [{...note, date_created: workOrder.date_created}]
  workOrder.work_order_task_list_items = []
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(workOrder.id)},
  })
}

async function takeBreak(page: Page) {
  await page.getByTestId('dashboard-tile-time-cards').click()
  await page.getByRole('button', {name: 'Take a Break'}).click()
}

// The second tap would press what has just appeared under the finger: a form, or another button.
for (const [name, pause, user, open, request, count] of [
  ['Complete Work Order', 800, 'Marcus Oyelaran', openFinishedWork, 'PATCH /work-orders/:id', 0],
  ['End break', 100, 'Grace Tran', takeBreak, 'POST /time-tracking/users/:userId/events', 2],
] as const)
  test(`a double tap on "${name}" does not press what appears in the same place`, async ({
    page,
    platform,
  }) => {
    await signIn(page, user)
    await open(page, platform)
    const button = page.getByRole('button', {name, exact: true})
    await button.click({trial: true})
    const {x, y, width, height} = (await button.boundingBox())!
    for (const wait of [pause, 700]) {
      await page.mouse.click(x + width / 2, y + height / 2)
      await page.waitForTimeout(wait)
    }
    expect(platform.requestsTo(request)).toHaveLength(count)
  })

test('a press still works if a message appears before the finger is lifted', async ({page, platform}) => {
  await signIn(page)
  platform.fail('GET /time-tracking/users/:userId/status', {status: 500, delayMs: 1500, times: 'all'})
  await openFinishedWork(page, platform)
  const complete = page.getByRole('button', {name: 'Complete Work Order', exact: true})
  await complete.hover()
  await page.mouse.down()
  await page.waitForFunction(`document.querySelector('[role=alert]')`) // at once, while `waitFor` may take a while
  await page.waitForTimeout(100)
  await page.mouse.up()
  await expect(page.getByRole('dialog', {name: /^Complete WO-/})).toBeVisible()
})

/** Presses this element. Returns the button that the second tap of a double tap would press 100 ms later. */
async function findSecondHit(page: Page, target: Locator) {
  const hit = page.evaluate(
    () =>
      new Promise<string | undefined>(resolve => {
        const look = ({clientX, clientY}: MouseEvent) =>
          resolve(document.elementFromPoint(clientX, clientY)?.closest('button')?.textContent)
        addEventListener('click', press => setTimeout(look, 100, press), {capture: true, once: true})
      }),
  )
  await target.click()
  return hit
}

test('a double tap on "Show More" presses none of the buttons that appear', async ({page, platform}) => {
  await signIn(page)
  await openFinishedWork(page, platform)
  expect(await findSecondHit(page, page.getByRole('button', {name: 'Show More'}).first())).toBeUndefined()
})

test('a message that appears does not block the next press in the same place', async ({page, platform}) => {
  await signIn(page)
  platform.fail('GET /time-tracking/users/:userId/status', {status: 500, delayMs: 1500, times: 'all'})
  await openFinishedWork(page, platform)
  const title = page.getByRole('heading', {name: /^WO-/})
  await title.click()
  const isFree = await title.evaluate(async element => {
    const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))
    while (!document.querySelector('[role=alert]')) await wait(10)
    await wait(50)
    const {x, y, width, height} = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
  expect(isFree).toBe(true)
})
