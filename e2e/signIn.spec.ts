import type {Page} from '@playwright/test'

import {
  changeUser,
  expect,
  openLink,
  pressNotification,
  READY_INSPECTION,
  row,
  signIn,
  signOut,
  test,
} from './fixtures'

const pageLoads = (calls: {arguments: unknown}[]) =>
  calls
    .map(call => (call.arguments as {name: string}).name)
    .filter(name => name.includes(' - Page - Load - '))

const storedTexts = (page: Page) =>
  page.evaluate(() => JSON.stringify({...window.localStorage, ...window.sessionStorage}))

const dashboard = (page: Page) => page.getByTestId('dashboard-suggest-an-improvement')
const login = (page: Page) => page.getByRole('button', {name: 'Sign In'})

test('the login screen loads less than 1 MB of scripts', async ({page}) => {
  const bytes = await page.evaluate(async () => {
    const scripts = Array.from(document.querySelectorAll<HTMLScriptElement>('body > script[src]'))
    const texts = await Promise.all(scripts.map(async ({src}) => (await fetch(src)).text()))
    return texts.reduce((sum, {length}) => sum + length, 0)
  })
  expect(bytes).toBeGreaterThan(0)
  expect(
    bytes,
    'What App.tsx or SignedOutApp.tsx imports has grown: load it in SignedInApp.tsx',
  ).toBeLessThan(1e6)
})

test('a first sign-in leads to the dashboard @tablet', async ({page, platform}) => {
  await signIn(page)

  await expect(page).toHaveTitle('Ambrel')
  expect(platform.requestsTo('GET /user')).toHaveLength(1)
  await expect.poll(() => platform.requestsTo('POST /tallibar/identity').length).toBe(1)
  await expect
    .poll(() => pageLoads(platform.callsTo('tallibar')))
    .toEqual(['AmbrelApp - Page - Load - Dashboard'])
})

test('a reload keeps the session, and no token is stored in localStorage', async ({page, platform}) => {
  await signIn(page)
  await page.reload()
  await dashboard(page).waitFor()
  const local = await page.evaluate(() => JSON.stringify({...window.localStorage}))
  expect(local).toContain('Oyelaran')
  expect(local).not.toMatch(/eyJ[\w-]+\.eyJ/)
  expect(platform.requestsTo('POST /identity/oauth/token')).toHaveLength(2)

  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Open:').first().waitFor()
  const [request] = platform.requestsTo('GET /users/:id/work-order-user-assignments')
  expect(request.headers['application-id']).toBe('3')
})

test('requests share the renewal of an expired token', async ({page, platform}) => {
  platform.set({tokenLifetimeSeconds: 4, refuseUsedRefreshTokens: true})
  await signIn(page)
  await page.waitForTimeout(5000)
  platform.requests = []
  platform.set({tokenLifetimeSeconds: 3600})

  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByText('Assigned To Me').first().waitFor()
  await page.waitForLoadState('networkidle')

  expect(platform.requestsTo('POST /identity/oauth/token').length).toBeLessThanOrEqual(2)
  expect(platform.requests.length).toBeGreaterThan(1)
  expect(platform.requests.filter(({status}) => status === 401)).toEqual([])
})

test('a token renewal that timed out does not end the session later', async ({page, platform}) => {
  platform.set({refuseUsedRefreshTokens: true})
  await page.clock.install()
  await signIn(page)
  const renewals = () => platform.requestsTo('POST /identity/oauth/token').slice(1)

  platform.fail('POST /identity/oauth/token', {delayMs: 2000})
  await page.clock.fastForward('01:00:00')
  await expect.poll(() => renewals().length).toBe(1)
  await page.clock.fastForward('00:30')
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Open:').first().waitFor()

  await page.waitForTimeout(2000)
  await page.clock.fastForward('01:00:00')
  await expect.poll(() => renewals().map(({status}) => status)).toEqual([undefined, 200, 200])
})

test('an ended session shows one message, and keeps the text of the open form', async ({page, platform}) => {
  await page.clock.install()
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('button', {name: 'New', exact: true}).click()
  const description = page.getByLabel('Description (Required)')
  await description.fill('Jib drifts down')

  const refusal = {error: 'invalid_grant', error_description: 'Unknown or invalid refresh token.'}
  platform.fail('POST /identity/oauth/token', {status: 403, body: refusal, times: 'all'})
  await page.clock.fastForward('01:00:00')
  const message = page.getByText('Your sign-in has ended. Please log out and sign in again.')
  await message.click()
  platform.requests = []
  await page.clock.fastForward('01:00:00')
  await expect(message).toHaveCount(0)
  await expect(description).toHaveValue('Jib drifts down')
  expect(platform.requestsTo('POST /identity/oauth/token')).toEqual([])
})

test('the next user on the same phone sees no data of the previous user', async ({page, platform}) => {
  // Both users see this work order. One is in New York, the company of the other has no time zone.
  const {users, workOrders} = platform.data
  const workOrder = [...workOrders.values()].find(
    ({status, user_assignments: [assignment]}) =>
      status?.name === 'Open' && assignment?.user?.user_id === 201,
  )!
  workOrder.date_created = '2026-03-10T02:30:00Z'
  workOrder.user_assignments.push({...workOrder.user_assignments[0], id: 1, user: users.get(301)!})
  // The server allows the browser to cache this answer.
  const headers = {'cache-control': 'max-age=600'}
  platform.fail('GET /user', {status: 200, headers, body: users.get(201)})
  const openWorkOrders = async () => {
    await page.getByTestId('dashboard-tile-work-orders').click()
    await row(page, `WO-${workOrder.id}`).waitFor()
  }

  await signIn(page, 'Owen Castellano')
  await openWorkOrders()
  await expect(row(page, `WO-${workOrder.id}`)).toContainText('3/9/2026, 10:30 PM')
  await page.getByTestId('home-button-pressable').click()
  await signOut(page)

  const left = await storedTexts(page)
  expect(left).not.toContain('Castellano')
  expect(left).not.toMatch(/eyJ[\w-]+\.eyJ/)
  expect(platform.callsTo('messaging').map(({operation}) => operation)).toContain('logout')

  const {requests} = platform
  platform.requests = []
  await signIn(page, 'Ruth Ellery')
  await openWorkOrders()
  await expect(row(page, '')).toHaveCount(1)
  await expect(row(page, `WO-${workOrder.id}`)).toContainText('3/9/2026, 9:30 PM')
  const userIds = platform.requests.map(({path}) => /^\/users\/(\d+)/.exec(path)?.[1]).filter(Boolean)
  expect(new Set(userIds)).toEqual(new Set(['301']))
  // Closing screens must not send requests without a user: the next user would see the error message.
  expect(requests.filter(({status}) => status === 401)).toEqual([])
})

test('a sign-out interrupted by a restart is completed at the next start', async ({page, platform}) => {
  await signIn(page)
  platform.serviceCalls = []
  // The sign-out deletes the tokens first. Here the app ends right after this step.
  await page.evaluate(() => window.sessionStorage.clear())
  await page.reload()
  await expect(login(page)).toBeVisible()

  await expect.poll(() => storedTexts(page)).not.toContain('Oyelaran')
  expect(platform.callsTo('push').map(({operation}) => operation)).toContain('removeExternalUserId')
  await signIn(page, 'Ruth Ellery')
})

test('a slow token renewal does not sign the user in again after sign-out', async ({page, platform}) => {
  platform.set({tokenLifetimeSeconds: 3})
  await signIn(page)
  platform.fail('POST /identity/oauth/token', {delayMs: 3000, times: 'all'})
  await page.waitForTimeout(3500)
  await signOut(page)
  await page.waitForTimeout(3500)
  expect(await storedTexts(page)).not.toMatch(/eyJ[\w-]+\.eyJ/)
  await page.reload()
  await expect(login(page)).toBeVisible()
  await expect(dashboard(page)).toHaveCount(0)
})

test('a refused sign-in shows an error, and the user can try again', async ({page, platform}) => {
  const tryToSignIn = async () => {
    const opened = page.waitForEvent('popup')
    await login(page).click()
    await (await opened).getByRole('button', {name: 'Marcus Oyelaran'}).click()
  }
  const refusal = page.getByText('You could not be signed in. Please try again.')

  platform.fail('GET /user', {status: 403}) // after a 500, the app tries again by itself
  await tryToSignIn()
  await refusal.click()
  await expect(refusal).toHaveCount(0)

  platform.set({withheldClaims: ['cv_company_id']})
  await tryToSignIn()
  await expect(refusal).toBeVisible()

  platform.set({withheldClaims: []})
  await signIn(page)
})

test('a sign-in whose answer gets stuck shows an error after 30 seconds', async ({page, platform}) => {
  platform.fail('POST /identity/oauth/token', {stall: true})
  await page.clock.install()
  const opened = page.waitForEvent('popup')
  await login(page).click()
  await (await opened).getByRole('button', {name: 'Marcus Oyelaran'}).click()
  await expect.poll(() => platform.requestsTo('POST /identity/oauth/token').length).toBe(1)

  await page.clock.fastForward('00:20')
  await expect(page.getByRole('progressbar', {name: 'Loading'})).toBeVisible()
  await expect(page.getByRole('button', {name: 'Continue without waiting'})).toHaveCount(0)
  await page.clock.fastForward('00:10')
  await expect(page.getByText('You could not be signed in. Please try again.')).toBeVisible()
  await signIn(page)
})

test('the user can sign in again after closing or cancelling the sign-in page', async ({page}) => {
  for (const leave of [
    (signInPage: Page) => signInPage.close(),
    (signInPage: Page) => signInPage.getByRole('button', {name: 'Cancel'}).click(),
  ]) {
    const opened = page.waitForEvent('popup')
    await login(page).click()
    await leave(await opened)
    await expect(page.getByRole('progressbar', {name: 'Loading'})).toHaveCount(0)
    await expect(page.getByRole('alert')).toHaveCount(0)
  }
  await signIn(page)
})

test('a mimicry link signs in as another user until the app restarts', async ({page, platform}) => {
  await signIn(page, 'Priya Raman')
  // She has typed something, and the app asks her a question. Neither may remain when the other person is signed in.
  await pressNotification(page, {
    routeName: 'InspectionComplete',
    routeParams: {workOrderId: READY_INSPECTION},
  })
  await page.getByTestId('text-input-clearable').first().fill('2900.5')
  await page.getByRole('button', {name: 'Complete Inspection'}).click()
  await page.getByRole('alertdialog').waitFor()
  await changeUser(page, 104)
  await expect.poll(() => platform.requestsTo('GET /user').length).toBe(2)
  await dashboard(page).waitFor()
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByText('Account', {exact: true}).click()
  await expect(page.getByText('Grace Tran')).toBeVisible()
  const addressees = platform.callsTo('push').filter(({operation}) => operation === 'setExternalUserId')
  expect(JSON.stringify(addressees)).not.toContain('104')

  await page.reload()
  await expect(login(page)).toBeVisible()
  await expect(dashboard(page)).toHaveCount(0)
})

test('a mimicry link without a payload shows an error, and keeps the session', async ({page, platform}) => {
  await signIn(page)
  await openLink(page, 'ambrel://mimicLink?mimicPayload=')
  await expect(page.getByText('This sign-in link is not valid.')).toBeVisible()
  await page.reload()
  await dashboard(page).waitFor()
  expect(platform.requestsTo('GET /user')).toHaveLength(2)
})

test('a user who starts the app offline is signed in again when the connection is back', async ({
  page,
  context,
  platform,
}) => {
  await signIn(page)
  platform.fail('POST /identity/oauth/token', {drop: 'request', times: 'all'})
  await page.reload()
  await expect(login(page)).toBeVisible()
  await context.setOffline(true)
  platform.heal()
  await context.setOffline(false)
  await dashboard(page).waitFor()
})
