import type {Page} from '@playwright/test'

import {
  expect,
  pressNotification,
  pressTwice,
  READY_INSPECTION,
  setInFront,
  signIn,
  signOut,
  test,
} from './fixtures'

const dashboard = (page: Page) => page.getByTestId('dashboard-suggest-an-improvement')

test('tiles and menu entries open their screens, and the home button returns to the dashboard @tablet', async ({
  page,
}) => {
  await signIn(page)
  for (const [tile, text] of [
    ['dashboard-tile-work-orders', 'Assigned To Me'],
    ['dashboard-tile-inspections', 'Assigned To Me'],
  ]) {
    await page.getByTestId(tile).click()
    await page.getByText(text).first().waitFor()
    await page.getByTestId('home-button-pressable').click()
    await dashboard(page).waitFor()
  }
  for (const [entry, text] of [
    ['Account', 'How can we help you?'],
    ['Notification Settings', 'Work Order Notification Preferences'],
  ]) {
    await page.getByTestId('drawer-header-left-icon').click()
    await page.getByText(entry, {exact: true}).last().click()
    await page.getByText(text).waitFor()
    await page.getByTestId('home-button-pressable').click()
    await dashboard(page).waitFor()
  }
})

test('the new router opens the same screens, and can return to the old one', async ({page, platform}) => {
  platform.set({flags: {EnableNewRouter: true}})
  await signIn(page)
  await page.getByTestId('dashboard-tile-new-router').click()
  await page.getByRole('tab', {name: 'Menu'}).click()
  await page.getByRole('button', {name: 'Account'}).click()
  await page.getByText('How can we help you?').waitFor()
  await page.getByRole('button', {name: 'Back'}).click()
  await page.getByRole('button', {name: 'Assets'}).click()
  await page.getByRole('button', {name: 'Add asset'}).click()
  await page.getByText('What are you adding?').waitFor()
  await page.getByRole('button', {name: 'Back'}).click()
  await page.getByText('Return to old router').click()
  await dashboard(page).waitFor()
})

test('dark mode is kept after a reload, but not after sign-out', async ({page, platform}) => {
  await signIn(page)
  const textColor = () =>
    page.evaluate(() => getComputedStyle(document.querySelector('[role=heading]')!).color)
  const light = await textColor()
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Account', {exact: true}).click()
  await page.getByTestId('darkModeToggle').click()
  await expect.poll(textColor).not.toBe(light)
  const dark = await textColor()
  platform.set({flags: {}})
  await page.reload()
  await dashboard(page).waitFor()
  expect(await textColor()).toBe(dark)

  // The feature flag that shows the switch is now off. Users who already use the dark mode must still see the switch.
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Account', {exact: true}).click()
  const toggle = page.getByTestId('darkModeToggle')
  await toggle.click()
  await expect.poll(textColor).toBe(light)
  await toggle.click()
  await expect.poll(textColor).toBe(dark)
  await page.getByTestId('home-button-pressable').click()
  await signOut(page)
  await signIn(page)
  expect(await textColor()).toBe(light)
})

test('invalid notifications, and those pressed before sign-in, open only the dashboard', async ({page}) => {
  await pressNotification(page, {routeName: 'InspectionComplete', routeParams: {workOrderId: 84261}})
  await signIn(page)
  await expect(dashboard(page)).toBeVisible()
  for (const data of [
    undefined,
    'view-rental',
    {routeName: 'Login'},
    {routeName: 'WorkOrderDetailsRedesign'},
  ]) {
    await pressNotification(page, data)
  }
  // If one of them had opened a screen, the way back from this one would lead there.
  await pressNotification(page, {
    routeName: 'InspectionComplete',
    routeParams: {workOrderId: READY_INSPECTION},
  })
  await page.getByRole('button', {name: 'Complete Inspection'}).waitFor()
  await page.getByRole('button', {name: 'Back'}).last().click()
  await expect(dashboard(page)).toBeVisible()
})

test('notification settings keep edits after a failed save, and do not overwrite hidden settings', async ({
  page,
  platform,
}) => {
  platform.set({flags: {}})
  await signIn(page)
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Notification Settings', {exact: true}).click()
  const push = page.getByRole('checkbox').first()
  const save = page.getByRole('button', {name: 'Save'})
  await expect(save).toBeDisabled()
  await push.click()

  platform.fail('PUT /work-order-subscriptions', {status: 500})
  await save.click()
  await expect(page.getByText('There was an error updating the subscriptions')).toBeVisible()
  await expect(save).toBeEnabled()

  // Must keep settings that have changed elsewhere. Saving succeeds, although its answer gets lost.
  const hidden = {enabled_channels: ['push' as const], branch_ids: [3]}
  platform.data.subscriptions.get(101)!.BRANCH_CREATE_WORK_ORDER = hidden
  platform.fail('PUT /work-order-subscriptions', {drop: 'answer'})
  await pressTwice(save)
  await expect(page.getByText('Success!')).toBeVisible()
  expect(platform.requestsTo('PUT /work-order-subscriptions')).toHaveLength(2)
  expect(platform.data.subscriptions.get(101)).toEqual({
    BRANCH_CREATE_WORK_ORDER: hidden,
    WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: expect.not.arrayContaining(['push'])},
  })
  await expect(save).toBeDisabled()

  await push.click()
  await page.getByRole('button', {name: 'Back'}).click()
  const question = page.getByRole('alertdialog', {name: 'Discard your changes?'})
  await question.getByText('Keep Editing').click()
  await expect(save).toBeEnabled()
  await page.getByRole('button', {name: 'Back'}).click()
  await question.getByText('Discard', {exact: true}).click()
  await expect(dashboard(page)).toBeVisible()
})

test('notification settings are reloaded when the user returns to the app', async ({page, platform}) => {
  await page.clock.install()
  await signIn(page)
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Notification Settings', {exact: true}).click()
  const push = page.getByRole('checkbox').last()
  const save = page.getByRole('button', {name: 'Save'})
  await push.click()
  const isOn = await push.isChecked()
  platform.fail('GET /work-order-subscriptions', {status: 500, times: 'all'})
  await save.click()
  await expect(page.getByText('Success!')).toBeVisible()
  // The app looks once before it saves, and then tries three times to reload. It shows no message when this fails.
  const failures = () =>
    platform.requestsTo('GET /work-order-subscriptions').filter(({status}) => status === 500)
  await expect.poll(() => failures().length).toBe(4)
  await page.waitForTimeout(300)
  expect(await page.getByText('There was a problem fetching work order subscriptions.').count()).toBe(0)

  platform.heal()
  platform.data.subscriptions.get(101)!.WORK_ORDER_USER_ASSIGNMENT = {
    enabled_channels: isOn ? [] : ['push'],
  }
  await setInFront(page, false)
  await page.clock.fastForward('20:00')
  await setInFront(page, true)
  await expect(push).toBeChecked({checked: !isOn})
  await expect(save).toBeDisabled()
})

test('feature flags are kept after a failed request, but deleted at sign-out', async ({page, platform}) => {
  const tile = page.getByTestId('dashboard-tile-new-router')
  const answerOf = (status: number) =>
    page.waitForResponse(response => response.url().includes('/flags?') && response.status() === status)
  platform.set({flags: {EnableNewRouter: true}})
  await signIn(page)
  await expect(tile).toBeVisible()
  platform.fail('GET /flags', {status: 500})
  const refused = answerOf(500)
  await page.reload()
  await refused
  await expect(tile).toBeVisible()

  // The app requests the flags again when it returns to the foreground. The answer arrives after the sign-out.
  platform.fail('GET /flags', {delayMs: 1500})
  const answered = answerOf(200)
  await setInFront(page, false)
  await setInFront(page, true)
  await signOut(page)
  await answered
  const stored = await page.evaluate(() => JSON.stringify({...localStorage, ...sessionStorage}))
  expect(stored).not.toContain('EnableNewRouter')

  platform.fail('GET /flags', {status: 500})
  const refusedNext = answerOf(500)
  await signIn(page, 'Ruth Ellery')
  await refusedNext
  await expect(tile).toHaveCount(0)
})

test('the offline banner disappears when the connection is back', async ({page, context}) => {
  await signIn(page)
  const banner = page.getByText('No internet connection')
  await context.setOffline(true)
  await expect(banner).toBeVisible()
  await context.setOffline(false)
  await expect(banner).toHaveCount(0)
})

test('a screen that crashes can be left or retried without a restart', async ({page, platform}) => {
  await signIn(page)
  const assignments = 'GET /users/:id/work-order-user-assignments'
  const unreadable = {id: 1, status: {id: 1, name: 'Open'}, description: {text: 'Not a text'}}
  platform.fail(assignments, {status: 200, body: [{id: 1, work_order: unreadable}], times: 'all'})
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(dashboard(page)).toBeVisible()
  await page.getByTestId('dashboard-tile-work-orders').click()
  const tryAgain = page.getByRole('button', {name: 'Try again'})
  await expect(tryAgain).toBeVisible()
  platform.heal()
  await tryAgain.click()
  await expect(page.getByRole('heading', {name: 'Tulsa, OK'})).toBeVisible()

  platform.fail('GET /work-orders/company-tags', {status: 200, body: [{id: 1, name: {text: 'Not a text'}}]})
  await page.getByRole('button', {name: 'New', exact: true}).click()
  const description = page.getByLabel('Description (Required)')
  await description.fill('Jib drifts down')
  await page.getByRole('button', {name: 'Add Tags'}).click()
  await page.getByRole('dialog', {name: 'Add Tag'}).getByRole('button', {name: 'Close'}).click()
  await expect(tryAgain).toHaveCount(0)
  await expect(description).toHaveValue('Jib drifts down')
})

test('a form keeps its text when a notification opens another screen above it', async ({page}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('button', {name: 'New', exact: true}).click()
  const description = page.getByLabel('Description (Required)')
  await description.fill('Jib drifts down')
  await page.keyboard.press('Escape')
  const question = page.getByRole('alertdialog', {name: 'Discard this work order?'})
  await question.waitFor()

  await pressNotification(page, {
    routeName: 'InspectionComplete',
    routeParams: {workOrderId: READY_INSPECTION},
  })
  const complete = page.getByRole('button', {name: 'Complete Inspection'})
  await complete.click()
  await page.getByRole('button', {name: 'Cancel'}).click()
  await page.getByTestId('home-button-pressable').click()
  await question.getByText('Keep Editing').click()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(complete).toHaveCount(0)
  await expect(description).toBeFocused()
  await page.keyboard.type(' slowly')
  await expect(description).toHaveValue('Jib drifts down slowly')
})

test('the keyboard focus moves into an opened screen, and back when it closes', async ({page}) => {
  await signIn(page)
  const openMenu = page.getByRole('button', {name: 'Open menu'})
  await openMenu.press('Enter')
  await expect(page.getByRole('group', {name: 'Menu'})).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(openMenu).toBeFocused()

  await page.getByTestId('dashboard-tile-work-orders').press('Enter')
  await expect(page.getByRole('heading', {name: 'Work Orders'})).toBeFocused()
  const third = page.getByTestId(/^work-order-row-/).nth(2)
  await third.press('Enter')
  await expect(page.getByRole('heading', {name: /^WO-/})).toBeFocused()
  await page.getByRole('button', {name: 'Back'}).press('Enter')
  await expect(third).toBeFocused()

  await page.getByRole('button', {name: 'New', exact: true}).press('Enter')
  await page.getByRole('button', {name: 'Severity (required)'}).press('Enter')
  await page.getByRole('button', {name: 'Hard Down'}).press('Enter')
  await expect(page.getByRole('button', {name: 'Soft Down', exact: true})).toBeFocused()
})
