import type {Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {expect, signIn, signOut, test} from './fixtures'

const EVENTS = 'POST /time-tracking/users/:userId/events'
const ENTRIES = 'GET /time-tracking/users/:userId/entries'

const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})
const press = (page: Page, name: string) => button(page, name).click()
const openTimeCards = (page: Page) => page.getByTestId('dashboard-tile-time-cards').click()
const status = (page: Page) => page.getByTestId('status')
const currentWork = (page: Page) => page.getByTestId(/^currentWork/)

/** Returns the types of the clock events that the server has stored in the last minute. */
const eventsOf = ({data}: LocalPlatform, userId = 101) =>
  data.entries
    .filter(entry => entry.user_id === userId && Date.now() - Date.parse(entry.start_date) < 60_000)
    .map(({event_type}) => event_type)

async function chooseJob(page: Page, name: string) {
  await press(page, 'Job')
  const jobs = page.getByRole('dialog', {name: 'Select Job'})
  await jobs.getByText(name).first().click()
  await expect(jobs).toHaveCount(0)
}

test('the user can clock in, take a break, change work and clock out @tablet', async ({page, platform}) => {
  await signIn(page)
  await openTimeCards(page)
  await expect(status(page)).toContainText('Clocked Out since')
  await press(page, 'Clock-in')
  await expect(page.getByRole('button', {name: /^Branch/})).toContainText('Tulsa, OK')
  await chooseJob(page, 'Turnpike Bridge 14')
  await page.getByRole('textbox', {name: 'Notes'}).fill('Rebar & lights')
  await press(page, 'Save')
  await expect(status(page)).toContainText('Clocked In since')
  await expect(currentWork(page)).toContainText('Turnpike Bridge 14 (J7001)')
  expect(platform.requestsTo(EVENTS).at(-1)!.body).toEqual({
    branch_id: 1,
    job_id: 7001,
    latitude: null,
    longitude: null,
    notes: 'Rebar & lights',
    work_code_ids: null,
    work_order_id: null,
    event_date: expect.any(String),
    event_type_id: 1,
    source_application_id: 3,
  })

  await press(page, 'Take a Break')
  await expect(status(page)).toContainText('On Break since')
  await press(page, 'End break')
  await expect(status(page)).toContainText('Clocked In since')
  await expect(currentWork(page)).toContainText('Rebar & lights')

  await press(page, 'Change Work')
  await press(page, 'Clear Job')
  await chooseJob(page, 'Shop, general')
  await press(page, 'Save')
  await expect(currentWork(page)).toContainText('Shop, general (J7020)')

  await press(page, 'Clock-out')
  await expect(status(page)).toContainText('Clocked Out since')
  expect(eventsOf(platform)).toEqual(['ON', 'BREAK', 'ON', 'ON', 'OFF'])
})

test('a retry after a failed clock-out or a lost answer clocks out only once', async ({page, platform}) => {
  await signIn(page, 'Grace Tran')
  platform.fail('GET /time-tracking/users/:userId/entries', {delayMs: 1000, times: 'all'})
  await openTimeCards(page)
  await press(page, 'Change Work')
  await expect(button(page, 'Clear Work Order')).toBeVisible() // if the form had no work order, saving would remove it
  await press(page, 'Close')
  // The work has been changed on another device since the user's last visit.
  await page.getByTestId('home-button-pressable').click()
  platform.data.entries.findLast(({user_id}) => user_id === 104)!.notes = 'Moved to bay 4'
  await openTimeCards(page)
  await press(page, 'Change Work')
  await expect(page.getByRole('textbox', {name: 'Notes'})).toHaveValue('Moved to bay 4')
  await press(page, 'Close')
  platform.heal()
  const problem = page.getByRole('alert')

  platform.fail(EVENTS, {status: 500})
  await press(page, 'Clock-out')
  await expect(problem).toHaveText('There was a problem performing the requested action.')
  await expect(status(page)).toContainText('Clocked In since')
  await expect(button(page, 'Clock-out')).toBeEnabled()

  platform.fail(EVENTS, {page: true})
  await press(page, 'Clock-out')
  await expect(problem).toContainText('Your time may not be saved yet.')
  await expect(status(page)).toContainText('Clocked In since')

  // The server stores the event, but its answer gets lost, and the app can't check whether the event has arrived.
  platform.fail(EVENTS, {drop: 'answer'})
  platform.fail('GET /time-tracking/users/:userId/status', {drop: 'request', times: 'all'})
  await press(page, 'Clock-out')
  await expect(problem).toContainText('Your time may not be saved yet.')
  platform.heal()
  await press(page, 'Clock-out')
  await expect(button(page, 'Clock-in')).toBeVisible()
  await expect(status(page)).toContainText('Clocked Out since')
  expect(eventsOf(platform, 104)).toEqual(['OFF'])
})

test('logging out while a clock-out is being saved shows a warning', async ({page, platform}) => {
  await signIn(page, 'Grace Tran')
  await openTimeCards(page)
  await expect(button(page, 'Clock-out')).toBeEnabled()
  platform.fail('* /time-tracking/*', {delayMs: 2500, times: 'all'})
  await press(page, 'Clock-out')
  await press(page, 'Go back')
  await press(page, 'Open menu')
  await page.getByTestId('logout-label').click()
  const question = page.getByRole('alertdialog', {name: 'Log out without waiting?'})
  await question.getByText('Stay').click()
  await expect(question).toBeHidden()
  await expect.poll(() => eventsOf(platform, 104)).toEqual(['OFF'])

  await page.getByTestId('logout-label').click()
  await button(page, 'Sign In').waitFor()
})

test('updating the app while a clock-out is being saved shows a warning', async ({page, platform}) => {
  platform.set({updates: {running: null, pending: {appVersion: '1.0.0', label: 'v2'}, latest: null}})
  await signIn(page, 'Grace Tran')
  await openTimeCards(page)
  await expect(button(page, 'Clock-out')).toBeEnabled()
  platform.fail('* /time-tracking/*', {delayMs: 2500, times: 'all'})
  await press(page, 'Clock-out')
  await press(page, 'Go back')
  await press(page, 'Open menu')
  await page.getByText('Account', {exact: true}).click()
  await press(page, 'Update')
  const question = page.getByRole('alertdialog', {name: 'Update without waiting?'})
  await question.getByText('Stay').click()
  await expect.poll(() => eventsOf(platform, 104)).toEqual(['OFF'])

  const restarted = page.waitForEvent('load')
  await press(page, 'Update')
  await restarted
})

test('a double tap on "Take a Break" counts once, and a failed clock-out shows an error on any screen', async ({
  page,
  platform,
}) => {
  await page.clock.install()
  await signIn(page, 'Grace Tran')
  await openTimeCards(page)
  const timeOnWork = page.getByTestId('time')
  await expect(timeOnWork).toContainText('1h')
  await page.clock.fastForward('01:00:00')
  await expect(timeOnWork).toContainText('2h')

  const running = platform.data.entries.findLast(({user_id}) => user_id === 104)!
  running.notes = 'Changed in the office'
  await button(page, 'Take a Break').evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  await expect(status(page)).toContainText('On Break since')

  // The app has restarted, and can't load the work that the break has interrupted.
  await page.reload()
  platform.fail(ENTRIES, {status: 500, times: 'all'})
  await openTimeCards(page)
  await press(page, 'End break')
  await page.getByRole('alertdialog', {name: 'Your work could not be loaded'}).getByText('Cancel').click()
  platform.heal()
  await press(page, 'End break')
  await expect(status(page)).toContainText('Clocked In since')
  await expect(currentWork(page)).toContainText('Changed in the office')
  expect(eventsOf(platform, 104)).toEqual(['BREAK', 'ON'])

  platform.fail(EVENTS, {status: 500, delayMs: 1000})
  await press(page, 'Clock-out')
  await page.getByRole('button', {name: /back$/}).click()
  await expect(page.getByTestId('toast')).toHaveText(/^Time Cards: There was a problem/)
  await openTimeCards(page)
  await expect(button(page, 'Take a Break')).toBeEnabled()

  // Somebody in the office clocks the user out while this page is open.
  const resumed = platform.data.entries.findLast(({user_id}) => user_id === 104)!
  Object.assign(resumed, {event_type: 'OFF', event_type_id: 2})
  await page.clock.fastForward(20_000)
  await press(page, 'Take a Break')
  await expect(page.getByRole('alert')).toHaveText(/^You are already clocked out/)
  await expect(status(page)).toContainText('Clocked Out since')
  expect(eventsOf(platform, 104)).toEqual(['BREAK', 'OFF'])
})

test('"Change Work" keeps changes from the office, and does not clock in a user who was clocked out', async ({
  page,
  platform,
}) => {
  await page.clock.install()
  await signIn(page, 'Grace Tran')
  await openTimeCards(page)
  const running = () => platform.data.entries.findLast(({user_id}) => user_id === 104)!
  const notes = page.getByRole('textbox', {name: 'Notes'})

  await press(page, 'Change Work')
  await notes.fill('Torqued the bolts')
  const job = platform.data.jobs.find(({job_id}) => job_id === 7020)!
  Object.assign(running(), {job, job_id: job.job_id})
  await page.clock.fastForward(20_000)
  const since = (await status(page).textContent())!
  platform.fail(ENTRIES, {delayMs: 1000, times: 'all'})
  await press(page, 'Save')
  await expect(currentWork(page)).toContainText('Torqued the bolts')
  await expect(currentWork(page)).toContainText('Shop, general (J7020)')
  await page.waitForTimeout(500)
  expect(await status(page).textContent()).toBe(since) // still the time of the clock-in, not of the change of work
  platform.heal()

  await press(page, 'Change Work')
  await notes.fill('Greased')
  Object.assign(running(), {event_type: 'OFF', event_type_id: 2})
  await page.clock.fastForward(20_000)
  await press(page, 'Save')
  const problem = page.getByRole('alert')
  await expect(problem).toHaveText('You are already clocked out, so nothing was changed.')
  await expect(notes).toHaveValue('Greased')
  expect(eventsOf(platform, 104)).toEqual(['OFF'])
  await press(page, 'Close')
  await page.getByRole('alertdialog').getByText('Discard', {exact: true}).click()

  // The app has restarted, and has not loaded the user's branch yet.
  await page.reload()
  platform.fail('GET /companies/:companyId/users/:userId', {delayMs: 30_000, times: 'all'})
  await openTimeCards(page)
  await press(page, 'Clock-in')
  await press(page, 'Save')
  await page.waitForTimeout(300)
  await page.clock.fastForward(5000)
  await expect(status(page)).toContainText('Clocked In since')

  // After a button is pressed with the keyboard, the focus moves to the button that replaces it.
  await expect(button(page, 'Change Work')).toBeEnabled()
  await button(page, 'Clock-out').focus()
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Shift+Tab')
  await expect(button(page, 'Take a Break')).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(button(page, 'End break')).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(button(page, 'Clock-out')).toBeFocused()
})

test('the clock-in form keeps its entries after an error, and the next user sees only their own time', async ({
  page,
  platform,
}) => {
  await signIn(page)
  await openTimeCards(page)
  await press(page, 'Clock-in')
  await chooseJob(page, 'Warranty work')
  const notes = page.getByRole('textbox', {name: 'Notes'})
  await notes.fill('Pump')
  platform.fail(EVENTS, {status: 409, body: {message: 'You are clocked in on another device.'}})
  await press(page, 'Save')
  await expect(page.getByRole('alert')).toHaveText('You are clocked in on another device.')
  await expect(notes).toHaveValue('Pump')
  await press(page, 'Close')
  await page.getByRole('alertdialog', {name: 'Discard this time?'}).getByText('Keep Editing').click()
  await press(page, 'Save')
  await expect(currentWork(page)).toContainText('Warranty work (J7030)')

  await page.getByTestId('home-button-pressable').click()
  await signOut(page)
  await signIn(page, 'Ben Kowalski')
  await openTimeCards(page)
  await expect(status(page)).toContainText('On Break since')
  await expect(page.getByText('Warranty work')).toHaveCount(0)
  await expect(button(page, 'End break')).toBeVisible()
})

test('scrolling loads older pay periods, also after an error', async ({page, platform}) => {
  await signIn(page, 'Dana Whitfield')
  await openTimeCards(page)
  const route = 'GET /time-tracking/companies/:companyId/reporting-periods'
  platform.fail(route, {status: 500, times: 'all'})
  await press(page, 'My Time Cards')
  const tryAgain = button(page, 'Try again')
  await expect(tryAgain).toBeVisible({timeout: 15_000})
  platform.heal()
  await tryAgain.click()

  const periods = page.getByTestId('payPeriodSummary')
  await expect(periods.first()).toContainText('Total Hours')
  await expect(page.getByText('Days Worked')).toBeVisible()
  await expect(page.getByText('This pay period could not be loaded.')).toHaveCount(0)
  const list = page.getByTestId('payPeriodSummaries')
  const scrollToEnd = () => list.evaluate(element => (element.scrollTop = element.scrollHeight))

  platform.fail(route, {status: 500, times: 'all'})
  await expect(async () => {
    await scrollToEnd()
    await expect(tryAgain).toBeVisible({timeout: 1000})
  }).toPass()
  expect(await periods.count()).toBeGreaterThan(3)
  platform.heal()
  await tryAgain.click()
  await expect(async () => {
    await scrollToEnd()
    await expect(page.getByText('Locked pay period').first()).toBeVisible({timeout: 1000})
  }).toPass()
  const windows = platform.requestsTo(route).map(({query}) => query.start_date)
  expect(new Set(windows).size).toBeGreaterThan(2)

  await list.evaluate(element => (element.scrollTop = 0))
  await periods.nth(1).getByRole('button').click()
  await expect(page.getByTestId('payPeriodWeekDetail')).toHaveCount(2)
  await expect(page.getByTestId('payPeriodDayDetail')).toHaveCount(14)
})

test('the clock-in form finds assets nearby or by filter, and uses the asset of the work order', async ({
  page,
  platform,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({latitude: 36.1247, longitude: -95.8329})
  await signIn(page)
  await openTimeCards(page)
  await press(page, 'Clock-in')

  platform.fail('GET /companies/:companyId/assets-nearby', {status: 500, times: 'all'})
  await press(page, 'Asset')
  const picker = page.getByRole('dialog', {name: 'Select an Asset'})
  await expect(picker.getByText('Nearby Assets could not be loaded.')).toBeVisible({timeout: 15_000})
  platform.heal()
  await picker.getByRole('button', {name: 'Try again'}).click()
  await expect(picker.getByText('PU-1010')).toBeVisible()
  await picker.getByRole('tab', {name: 'All assets'}).click()
  await picker.getByRole('button', {name: 'FILTERS'}).click()
  await page.getByRole('checkbox', {name: 'Trailer'}).click()
  await press(page, 'Apply 1 filter')
  await picker.getByPlaceholder('Search...').fill('tr big')
  await picker
    .getByTestId(/^asset-picker-list-item/)
    .first()
    .click()
  await expect(button(page, 'Clear Asset')).toBeVisible()

  await press(page, 'Work Order')
  const workOrders = page.getByRole('dialog', {name: 'Select Work Order'})
  await workOrders.getByRole('tab', {name: 'All Work Orders'}).click()
  const row = workOrders.getByTestId(/^work-order-row-/).first()
  const number = Number(/\d+/.exec((await row.textContent())!)![0])
  await row.click()
  const {asset_id, branch_id} = platform.data.workOrders.get(number)!
  await press(page, 'Save')
  await expect(status(page)).toContainText('Clocked In since')
  expect(platform.requestsTo(EVENTS).at(-1)!.body).toMatchObject({
    asset_id,
    branch_id,
    work_order_id: number,
    latitude: 36.1247,
  })
})

test('assets in the picker do not move while recently used assets are still loading', async ({
  page,
  platform,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({latitude: 36.1247, longitude: -95.8329})
  await signIn(page)
  await openTimeCards(page)
  await press(page, 'Clock-in')
  platform.fail(ENTRIES, {delayMs: 3000, times: 'all'})
  await press(page, 'Asset')
  const asset = (name: string) => page.getByTestId(/^asset-picker-list-item/).filter({hasText: name})
  const before = await asset('PU-1010').boundingBox()
  await asset('TH-1111').waitFor() // a recently used asset, which appears later
  expect(await asset('PU-1010').boundingBox()).toEqual(before)

  // Now PU-1010 is the asset that was used last. The open picker learns this a moment later, and must not move the rows.
  platform.heal()
  await asset('PU-1010').click()
  await press(page, 'Save')
  await press(page, 'Change Work')
  await press(page, 'Clear Asset')
  platform.fail(ENTRIES, {delayMs: 500, times: 'all'})
  await press(page, 'Asset')
  const place = await asset('TH-1111').boundingBox()
  await page.waitForTimeout(1000)
  expect(await asset('TH-1111').boundingBox()).toEqual(place)
})
