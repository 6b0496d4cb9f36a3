import type {Page} from '@playwright/test'

import type {WorkOrder} from '@/api-types/workOrders'

import type {LocalPlatform} from '../local-platform/server'
import {expect, expectSilentReload, pressNotification, pressTwice, setInFront, signIn, test} from './fixtures'

// The company is in Chicago. If the app used the phone's time zone by mistake, its times would be wrong by 14 hours.
test.use({timezoneId: 'Asia/Tokyo'})

const REPAIR = 84290
const MARCUS = 101
const NAOMI = 202

async function openWorkOrder(page: Page, workOrderId = REPAIR) {
  await pressNotification(page, {routeName: 'WorkOrderDetailsRedesign', routeParams: {workOrderId}})
  await page.getByRole('heading', {name: `WO-${workOrderId}`}).waitFor()
}

/** Makes a function that returns the user's time entries that are newer than this call. */
function newTimeOf(userId: number, {data}: LocalPlatform) {
  const known = new Set(data.entries.map(({entry_id}) => entry_id))
  return () => data.entries.filter(({user_id, entry_id}) => user_id === userId && !known.has(entry_id))
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', {name})

test('time on a work order starts and stops only once, even if the answers get lost @tablet', async ({
  page,
  platform,
}) => {
  const newTime = newTimeOf(MARCUS, platform)
  platform.fail('GET /time-tracking/users/:id/status', {status: 500, times: 'all'})
  platform.fail('GET /time-tracking/users/:id/preferences', {status: 404}) // the server has none of this user
  await signIn(page)
  await openWorkOrder(page)
  await expect(page.getByText('We could not find out whether your time is running.')).toBeVisible()
  platform.heal()
  await button(page, 'Try again').click()

  await button(page, 'Start time').click()
  await button(page, 'Job').click()
  await button(page, /^Night shift lighting/).click()
  await button(page, 'Work Code').click()
  await button(page, /^Field repair/).click()
  const notes = page.getByLabel('Notes (Optional)')
  await notes.fill('Pressure <30 bar')

  // The server stores the event, but its answer gets lost. Then the connection is lost too.
  platform.fail('POST /time-tracking/users/:id/events', {drop: 'answer'})
  platform.fail('GET /time-tracking/*', {drop: 'request', times: 'all'})
  await button(page, 'Save').click()
  await expect(page.getByText('Your time may not be saved yet.')).toBeVisible()
  await expect(notes).toHaveValue('Pressure <30 bar')
  Object.assign(newTime()[0], {asset_id: 11001}) // the server may know the machine of the work order
  platform.heal()
  const clock = page.waitForResponse(/\/users\/\d+\/status$/)
  await setInFront(page, false)
  await setInFront(page, true)
  await (await clock).finished()
  await button(page, 'Save').click()
  await button(page, 'Add time details').click()
  await expect(notes).toHaveValue('Pressure <30 bar')
  await button(page, 'Close').click()
  const started = {
    work_order_id: REPAIR,
    job_id: 7002,
    work_codes: [{custom_id: '1020'}],
    notes: 'Pressure <30 bar',
  }
  expect(newTime()).toMatchObject([{...started, end_date: null}])

  platform.fail('POST /time-tracking/users/:id/events', {drop: 'answer'})
  await button(page, 'Stop time').click()
  await expect(button(page, 'Start time')).toBeVisible()
  expect(newTime()).toMatchObject([
    {...started, end_date: expect.any(String)},
    {work_order_id: null, job_id: 7002},
  ])
})

test('"Stop time" clocks out users whose company tracks time by work order', async ({page, platform}) => {
  await page.clock.install()
  const newTime = newTimeOf(NAOMI, platform)
  const preferences = page.waitForResponse(/\/users\/\d+\/preferences$/)
  await signIn(page, 'Naomi Feld')
  await (await preferences).finished()
  await openWorkOrder(page, 84419)
  await button(page, 'Start time').click()
  await pressTwice(button(page, 'Save'))
  const spent = page.getByTestId(`user-time-${NAOMI}`)
  await expect(spent).toContainText(/sec$/)
  await page.clock.fastForward(180_000)
  await expect(spent).toContainText(/[23] min/)

  await page.context().setOffline(true)
  await button(page, 'Stop time').click()
  await expect(page.getByText('There was a problem stopping time on this work order.')).toBeVisible()
  platform.fail('GET /time-tracking/*', {drop: 'request', times: 'all'})
  await page.context().setOffline(false)
  await pressTwice(button(page, 'Stop time'))
  await expect(button(page, 'Start time')).toBeVisible()
  expect(newTime().map(({event_type}) => event_type)).toEqual(['ON', 'OFF'])
})

test('"Stop time" does not stop time that was moved to another work order', async ({page, platform}) => {
  const newTime = newTimeOf(NAOMI, platform)
  await signIn(page, 'Naomi Feld')
  await openWorkOrder(page, 84419)
  await button(page, 'Start time').click()
  await button(page, 'Save').click()
  // The time is moved only after the user has pressed the button. Otherwise the app would show the change before.
  platform.fail('GET /time-tracking/users/:id/status', {delayMs: 300, times: 'all'})
  await button(page, 'Stop time').click()
  Object.assign(newTime()[0], {work_order_id: 84001})

  const toast = page.getByTestId('toast')
  await expect(toast).toHaveText('Your time is now running on WO-84001, so nothing was stopped here.')
  await expect(button(page, 'Start time')).toBeVisible()
  expect(newTime()).toMatchObject([{work_order_id: 84001, end_date: null}])
})

test('time starts on a work order even if the user cannot be assigned to it', async ({page, platform}) => {
  const isOfOthers = ({branch_id, work_order_type_id, work_order_status_id, user_assignments}: WorkOrder) =>
    branch_id === 1 &&
    work_order_type_id === 1 &&
    work_order_status_id === 1 &&
    !user_assignments.some(({user}) => user?.user_id === MARCUS)
  const {id} = [...platform.data.workOrders.values()].find(isOfOthers)!
  platform.fail('POST /work-orders/:id/assignments', {status: 403, body: {message: 'Not your branch.'}})
  await signIn(page)
  await openWorkOrder(page, id)
  await button(page, 'Start time').click()
  await button(page, 'Save').click()
  const toast = page.getByTestId('toast')
  await expect(toast).toHaveText(`Your time is running, but you are not assigned to WO-${id}.`)
  await expect(button(page, 'Stop time')).toBeVisible()
})

/** Begins the time of Marcus on the work order from another device. */
function beginElsewhere({data: {entries}}: LocalPlatform, event_type: 'ON' | 'BREAK') {
  const start_date = new Date(Date.now() - 60_000).toISOString()
  const entry = {user_id: MARCUS, start_date, end_date: null, event_type, work_order_id: REPAIR}
  entries.push({...entries.at(-1)!, ...entry})
}

test('"Add time details" is hidden while the user is on a break', async ({page, platform}) => {
  beginElsewhere(platform, 'BREAK')
  await signIn(page)
  await openWorkOrder(page)
  await expect(button(page, 'Stop time')).toBeVisible()
  await expect(button(page, 'Add time details')).toHaveCount(0)
})

test('a break after a work order ends no job that could not be loaded', async ({page, platform}) => {
  beginElsewhere(platform, 'ON')
  await signIn(page)
  await openWorkOrder(page)
  await button(page, 'Stop time').click()
  await button(page, 'Start time').waitFor()
  platform.fail('GET /time-tracking/users/:id/entries', {drop: 'request', times: 'all'})
  await page.getByTestId('home-button-pressable').click()
  await page.getByTestId('dashboard-tile-time-cards').click()
  await button(page, 'Take a Break').click()
  await expect(page.getByRole('alertdialog', {name: 'Your work could not be loaded'})).toBeVisible()
})

test('returning to the app shows time that was started on another device, and no error offline', async ({
  page,
  platform,
}) => {
  await signIn(page)
  await openWorkOrder(page)
  await expect(button(page, 'Start time')).toBeEnabled()
  const comeBack = async () => {
    await setInFront(page, false)
    await setInFront(page, true)
  }
  platform.fail('GET /time-tracking/*', {drop: 'request', times: 'all'})
  const failure = page.waitForEvent('requestfailed')
  await comeBack()
  await failure
  await page.waitForTimeout(300)
  await expect(page.getByRole('alert')).toHaveCount(0)

  platform.heal()
  beginElsewhere(platform, 'ON')
  await comeBack()
  await expect(button(page, 'Stop time')).toBeVisible()
})

/** Returns the date this many days ago, in the company's time zone. */
const companyDay = (daysAgo: number) =>
  new Intl.DateTimeFormat('en-CA', {timeZone: 'America/Chicago'}).format(Date.now() - daysAgo * 86_400_000)

async function pick(page: Page, line: RegExp, what: 'date' | 'time', value: string) {
  await button(page, line).click()
  await page.getByRole('textbox', {name: `Select ${what}`}).fill(value)
  await page.getByRole('button', {name: 'OK', exact: true}).click()
}

test('time can be added and corrected later, but not in a locked pay period', async ({page, platform}) => {
  const newTime = newTimeOf(MARCUS, platform)
  const ofMarcus = page.getByTestId('user-time-101')
  await signIn(page)
  await openWorkOrder(page)
  const before = await ofMarcus.textContent()

  await button(page, 'Add Time').click()
  const notes = page.getByLabel('Notes (Optional)')
  await notes.fill('Fetched seals')
  await pick(page, /^Date/, 'date', companyDay(0)) // shortly after midnight, the form starts with the previous day
  await pick(page, /^End Time/, 'time', '23:59')
  await expect(page.getByText('Your time selection cannot be in the future.')).toBeVisible()
  await expect(button(page, 'Save')).toBeDisabled()
  await pick(page, /^Date/, 'date', companyDay(30))
  await pick(page, /^Start Time/, 'time', '04:00')
  await pick(page, /^End Time/, 'time', '05:30')
  await button(page, 'Save').click()
  await expect(page.getByText('This entry is in a Locked pay period')).toBeVisible()

  await pick(page, /^Date/, 'date', companyDay(2))
  await expect(page.getByText('This entry is in a Locked pay period')).toBeHidden()
  await expect(notes).toHaveValue('Fetched seals')
  platform.fail('POST /time-tracking/users/:id/revisions', {drop: 'answer'})
  await pressTwice(button(page, 'Save'))
  await expect(ofMarcus).not.toHaveText(before!)
  await button(page, 'Show Breakdown').click()
  await expect(page.getByText('4:00 am - 5:30 am (1 h 30 m)')).toBeVisible()

  await page.getByText('Fetched seals').click()
  await pick(page, /^End Time/, 'time', '05:00')
  await button(page, 'Save').click()
  await expect(page.getByText('4:00 am - 5:00 am (1 h)')).toBeVisible()
  expect(newTime()).toMatchObject([{work_order_id: REPAIR, notes: 'Fetched seals', total_hours: 1}])

  await page.getByText('Looked for the leak').click()
  const recorded = (await button(page, /^Day/).textContent())!
  await pick(page, /^Day/, 'date', companyDay(3))
  await expect(button(page, /^Day/)).not.toHaveText(recorded)
  platform.fail('GET /work-orders/:id', {status: 500})
  await pressTwice(button(page, 'Save'))
  await expect(page.getByText('Successfully updated user time.')).toBeVisible()
  await expectSilentReload(page, platform, ['Successfully updated user time.'])
  expect(platform.requestsTo('PATCH /work-order-user-times/:id')).toHaveLength(1)
  const [kept] = platform.data.workOrders.get(REPAIR)!.user_times
  expect(Date.parse(kept.end_date) - Date.parse(kept.start_date)).toBe(45 * 60_000)
  expect(Date.now() - Date.parse(kept.start_date)).toBeLessThan(4 * 86_400_000)
})

test('correcting time keeps changes from the office, and the user can leave while it is being saved', async ({
  page,
  platform,
}) => {
  const {entries} = platform.data
  const at = (hour: number) =>
    new Date(Date.parse(`${companyDay(2)}T00:00Z`) + hour * 3_600_000).toISOString()
  const entry = {
    ...entries.at(-1)!,
    entry_id: 987654,
    user_id: MARCUS,
    work_order_id: REPAIR,
    event_type: 'ON' as const,
    event_type_id: 1,
    start_date: at(9),
    end_date: at(11),
    notes: 'Bled the brakes',
  }
  entries.unshift(entry)
  // The service may have no list of this time. The work order itself has one, too.
  platform.fail('GET /time-tracking/companies/:id/entries', {status: 404, times: 'all'})
  await signIn(page)
  await openWorkOrder(page)
  await button(page, 'Show Breakdown').click()
  await page.getByText('Bled the brakes').click()
  const notes = page.getByLabel('Notes (Optional)')
  await notes.fill('Bled all brakes')
  Object.assign(entry, {work_order_id: 84419, asset_id: 11001, asset: null, end_date: at(10)})

  const leaveWhileSaving = async () => {
    await button(page, 'Save').click()
    await button(page, 'Close').click()
    const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
    await question.getByText('Leave', {exact: true}).click()
    await expect(notes).toHaveCount(0)
  }
  const toast = page.getByTestId('toast')
  const REVISIONS = '* /time-tracking/users/:id/revisions'
  platform.fail(REVISIONS, {delayMs: 2000})
  await leaveWhileSaving()
  await expect(toast).toHaveText(`WO-${REPAIR}: Your time has been saved.`)
  const kept = platform.data.entries.find(({entry_id}) => entry_id === entry.entry_id)
  expect(kept).toMatchObject({
    notes: 'Bled all brakes',
    work_order_id: 84419,
    asset_id: 11001,
    end_date: at(10),
  })

  await button(page, 'Add Time').click()
  await notes.fill('Test drive')
  platform.fail(REVISIONS, {status: 400, body: {message: 'This day is being approved.'}, delayMs: 2000})
  await leaveWhileSaving()
  await expect(toast).toHaveText(`WO-${REPAIR}: This day is being approved.`)
})
