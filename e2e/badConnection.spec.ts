import type {Page} from '@playwright/test'

import {changeUser, expect, PICTURE, signIn, test} from './fixtures'

/** Fills in the form for a new work order, but doesn't submit it. */
async function fillInWorkOrder(page: Page) {
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('button', {name: 'New', exact: true}).click()
  await page.getByRole('button', {name: 'Asset (required)'}).click()
  await page.getByPlaceholder('Search Items').fill('BL-1078')
  await page.getByRole('dialog').getByRole('button', {name: 'BL-1078 JLG'}).click()
  await page.getByRole('button', {name: 'Select BL-1078'}).click()
  await page.getByLabel('Description (Required)').fill('Gate hinge squeaks')
  return page.getByRole('button', {name: 'Submit Work Order'})
}

test('a new work order opens within a minute, even if the answer gets stuck', async ({page, platform}) => {
  const {workOrders} = platform.data
  const countBefore = workOrders.size
  await signIn(page)
  const submit = await fillInWorkOrder(page)

  platform.fail('POST /work-orders', {stall: true})
  await page.clock.install()
  await submit.click()
  await expect.poll(() => platform.requestsTo('POST /work-orders')).toHaveLength(1)
  await page.clock.fastForward(60_000)
  await expect(page.getByRole('heading', {name: /^WO-\d+$/})).toBeVisible()
  expect(workOrders.size).toBe(countBefore + 1)
})

test('an unfinished new work order is not sent in the name of the next user', async ({page, platform}) => {
  const {workOrders} = platform.data
  const countBefore = workOrders.size
  await signIn(page, 'Priya Raman')
  const submit = await fillInWorkOrder(page)
  const fileChooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Choose photos'}).click()
  await (await fileChooser).setFiles([{name: 'hinge.png', mimeType: 'image/png', buffer: PICTURE}])

  platform.fail('PUT /uploads/*', {delayMs: 3000})
  const stored = page.waitForResponse(response => response.request().method() === 'PUT')
  await submit.click()
  await changeUser(page, 104)
  await expect.poll(() => platform.requestsTo('GET /user')).toHaveLength(2)
  await stored
  await page.waitForTimeout(500)
  expect(platform.requestsTo('POST /work-orders')).toEqual([])
  expect(workOrders.size).toBe(countBefore)
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('saving shows an error if a guest Wi-Fi answers with its login page', async ({page, platform}) => {
  await signIn(page)
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Notification Settings', {exact: true}).click()
  await page.getByRole('checkbox').last().click()
  platform.fail('PUT /work-order-subscriptions', {page: true})
  await page.getByRole('button', {name: 'Save'}).click()
  await expect(page.getByText('There was an error updating the subscriptions')).toBeVisible()
})

test('screens opened offline show an error, and load when the connection is back', async ({
  page,
  context,
  platform,
}) => {
  // The app asks for the clock right after the sign-in.
  platform.fail('GET /time-tracking/users/:userId/status', {drop: 'request', times: 'all'})
  await signIn(page)
  await context.setOffline(true)
  await page.getByTestId('dashboard-tile-time-cards').click()
  await expect(page.getByText('We could not find out whether you are clocked in.')).toBeVisible()
  platform.heal()
  await context.setOffline(false)
  await expect(page.getByRole('button', {name: 'Clock-in'})).toBeVisible()

  await page.getByTestId('home-button-pressable').click()
  await context.setOffline(true)
  await page.getByRole('button', {name: 'Find Asset'}).click()
  await page.getByTestId('search-bar-asset-search-bar').fill('BL-1078')
  await expect(page.getByText('The assets could not be loaded.')).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByTestId(/^asset-picker-list-item-\d+$/)).toHaveCount(1)
})
