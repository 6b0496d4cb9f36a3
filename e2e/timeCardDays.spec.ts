import type {Page} from '@playwright/test'

import {periodNumberAt} from '../local-platform/resources/payPeriods'
import type {LocalPlatform} from '../local-platform/server'
import {expect, findOpen, pressNotification, signIn, test} from './fixtures'

// The pay periods use the company's time zone, and the log uses the phone's. Here both are equal.
test.use({timezoneId: 'America/Chicago'})

const REVISIONS = 'PATCH /time-tracking/users/:userId/revisions'
const ENTRIES = 'GET /time-tracking/users/:userId/entries'
const REVISION_STATUS = 'GET /time-tracking/users/:userId/revision-status'
const [MARCUS, DANA] = [101, 102]
const DAY_MS = 86_400_000

const button = (page: Page, name: string | RegExp) => page.getByRole('button', {name, exact: true})
const press = (page: Page, name: string | RegExp) => button(page, name).click()
const events = (page: Page) => page.getByTestId('dayEvent')

const entriesOf = ({data}: LocalPlatform, userId: number) =>
  data.entries.filter(({user_id}) => user_id === userId)

/** Opens the pay period that contains this date. Starts at the dashboard. */
async function openPeriod(page: Page, date: string) {
  const periodsAgo = periodNumberAt(new Date().toISOString()) - periodNumberAt(date)
  await page.getByTestId('dashboard-tile-time-cards').click()
  await press(page, 'My Time Cards')
  await page.getByTestId('payPeriodSummary').nth(periodsAgo).getByTestId('navigationButton').click()
}

async function openDay(page: Page, date: string) {
  const format = {weekday: 'short', month: 'short', day: 'numeric', timeZone: 'America/Chicago'} as const
  const title = new Date(date).toLocaleDateString('en-US', format)
  await page.getByTestId('payPeriodDayDetail').filter({hasText: title}).click()
  await page.getByRole('heading', {name: title}).waitFor()
}

async function setTime(page: Page, line: RegExp, time: string) {
  await press(page, line)
  await page.getByRole('textbox', {name: 'Select time'}).fill(time)
  await press(page, 'OK')
}

test('a forgotten clock-out can be corrected, also after a server error or a lost answer @tablet', async ({
  page,
  platform,
}) => {
  const forgotten = entriesOf(platform, DANA).find(({needs_revision}) => needs_revision)!
  await signIn(page, 'Dana Whitfield')
  await openPeriod(page, forgotten.start_date)
  await openDay(page, forgotten.start_date)
  await expect(page.getByText('This entry exceeded 24 hours, at which you were clocked out.')).toBeVisible()
  await events(page).last().getByText('Clocked In').click()
  await press(page, 'Revise Time/Work')
  await setTime(page, /^End Time/, '16:00')
  await page.getByRole('textbox', {name: 'Notes'}).fill('Forgot to clock out')

  const problem = page.getByRole('alert')
  platform.fail(REVISIONS, {status: 500})
  await press(page, 'Save')
  await expect(problem).toHaveText('There was a problem performing the requested action.')
  platform.fail(REVISIONS, {drop: 'answer'})
  platform.fail(ENTRIES, {drop: 'request', times: 'all'})
  await press(page, 'Save')
  await expect(problem).toContainText('Your time may not be saved yet.')
  await expect(page.getByRole('textbox', {name: 'Notes'})).toHaveValue('Forgot to clock out')
  platform.heal()
  await press(page, 'Save')

  await expect(events(page).last()).toContainText('Forgot to clock out')
  await expect(events(page).last()).toContainText(/- 4:00\sPM/)
  await expect(events(page).last()).toContainText('Revised')
  await expect(page.getByText('Terminated Entry')).toHaveCount(0)
  const [revised, ...others] = entriesOf(platform, DANA).filter(
    ({start_date}) => start_date === forgotten.start_date,
  )
  expect(others).toEqual([])
  expect(revised).toMatchObject({
    entry_id: forgotten.entry_id,
    work_order_id: forgotten.work_order_id,
    job_id: forgotten.job_id,
  })
  expect(new Date(revised.end_date!).getTime() - Date.parse(revised.start_date)).toBeLessThan(DAY_MS / 4)
})

test('revising a time entry leaves the one next to it unchanged', async ({page, platform}) => {
  // Two hours after the clock-in, the user changes to other work.
  const [first, lunch] = entriesOf(platform, MARCUS).slice(-3)
  const change = new Date(Date.parse(first.start_date) + DAY_MS / 12).toISOString()
  const second = {
    ...first,
    entry_id: 987654,
    start_date: change,
    total_hours: 2.5,
    notes: 'Swept',
    locations: [{event_date: change, coordinate: {latitude: 36.15, longitude: -95.99}}],
  }
  Object.assign(first, {end_date: change, total_hours: 2})
  platform.data.entries.splice(platform.data.entries.indexOf(lunch), 0, second)
  const before = structuredClone(first)

  await signIn(page)
  await openPeriod(page, first.start_date)
  await openDay(page, first.start_date)
  await expect(events(page)).toHaveText([/Clocked In.*4h 30m/, /Break.*0h 30m/, /Clocked In/])
  await events(page).first().getByText('Clocked In').click()
  await expect(button(page, 'Revise Time/Work')).toHaveCount(0)
  await page.getByRole('button', {name: 'Swept'}).click()
  await expect(page.getByTestId('time-card-place').last()).toBeVisible()
  await press(page, 'Revise Time/Work')
  await page.getByRole('textbox', {name: 'Notes'}).fill('Swept the yard')

  // Saving fails while the user is on another screen. The form keeps the text until they return.
  platform.fail(REVISIONS, {status: 500, delayMs: 2000})
  await press(page, 'Save')
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(findOpen(platform).id)},
  })
  await expect(page.getByTestId('toast')).toHaveText(/^Time Cards: There was a problem/)
  await press(page, /back$/i)
  await press(page, 'Save')

  await expect(events(page).first()).toContainText('Swept the yard')
  expect(platform.requestsTo(REVISIONS).at(-1)!.body).toMatchObject({
    entry_id: 987654,
    start_date: change,
    end_date: lunch.start_date,
  })
  expect(entriesOf(platform, MARCUS).at(-4)).toEqual(before)
})

test('time can be added to an open day, but not to a locked or approved one', async ({page, platform}) => {
  const worked = entriesOf(platform, MARCUS).filter(({event_type}) => event_type === 'BREAK')
  const [approved, locked, open] = worked.slice(-3).map(({start_date}) => start_date)
  const {entries} = platform.data
  const beforeLunch = entries.findIndex(({user_id, end_date}) => user_id === MARCUS && end_date === locked)
  entries.splice(beforeLunch, 0, {...entries[beforeLunch], entry_id: 987654, notes: 'Swept'})
  await signIn(page)

  platform.fail('GET /time-tracking/organizations/:companyId/permalock-status', {
    status: 200,
    body: {enabled: true, custom_range: {locked: true, partial: false}},
  })
  await openPeriod(page, locked)
  await openDay(page, locked)
  await expect(button(page, 'Locked')).toBeDisabled()
  await expect(page.getByText(/^This entry is in a Locked pay period/)).toBeVisible()
  await events(page).first().getByText('Clocked In').click()
  await expect(page.getByRole('button', {name: 'Swept'})).toBeVisible()
  await expect(button(page, 'Locked').last()).toBeVisible()
  await expect(page.getByText('Open an entry below to revise it.')).toHaveCount(0)
  await page.getByTestId('home-button-pressable').click()

  platform.fail(REVISION_STATUS, {
    status: 200,
    body: {can_revise: false, approval_status: 'APPROVED', approval_setting: 'HARD'},
  })
  await openPeriod(page, approved)
  await openDay(page, approved)
  await expect(button(page, 'Approved')).toBeDisabled()
  await expect(page.getByTestId('ApprovalWarningBannerTestId')).toContainText('Contact an administrator')
  await page.getByTestId('home-button-pressable').click()

  await openPeriod(page, open)
  platform.fail('GET /time-tracking/users/:userId/*', {status: 400, times: 'all'})
  await openDay(page, open)
  await expect(page.getByText('The time of this day could not be loaded.')).toBeVisible()
  platform.heal()
  await button(page, 'Try again').last().click()
  await expect(events(page)).toHaveCount(3)

  await press(page, 'Add Time/Work')
  await setTime(page, /^Start Time/, '03:00')
  await setTime(page, /^End Time/, '04:15')
  await press(page, 'Save')
  await expect(events(page).first()).toContainText(/3:00\sAM - 1h 15m/)
})

test('revising a time entry keeps changes from the office, and does not restore a deleted entry', async ({
  page,
  platform,
}) => {
  const {entry_id, start_date} = entriesOf(platform, MARCUS).at(-1)!
  const entry = () => entriesOf(platform, MARCUS).find(one => one.entry_id === entry_id)!
  const notes = page.getByRole('textbox', {name: 'Notes'})
  const problem = page.getByRole('alert')
  async function openForm() {
    await events(page).last().getByText('Clocked In').click()
    await press(page, 'Revise Time/Work')
  }
  await signIn(page)
  await openPeriod(page, start_date)
  await openDay(page, start_date)

  await openForm()
  await notes.fill('Greased')
  const end_date = new Date(Date.parse(start_date) + DAY_MS / 24).toISOString()
  Object.assign(entry(), {end_date, total_hours: 1})
  await button(page, 'Save').evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  await expect(events(page).last()).toContainText(/1h 0m.*Greased/)
  expect(entry()).toMatchObject({end_date, notes: 'Greased'})
  expect(platform.requestsTo(REVISIONS)).toHaveLength(1)

  await openForm()
  await notes.fill('Greased twice')
  entry().notes = 'Not greased'
  await press(page, 'Save')
  await expect(problem).toContainText('Notes: Not greased')
  platform.data.entries = platform.data.entries.filter(one => one !== entry())
  await press(page, 'Save')
  await expect(problem).toHaveText('Time entry not found.')
  await expect(notes).toHaveValue('Greased twice')
  await press(page, /close/i)
  await press(page, 'Discard')
  await expect(page.getByText(/^This time is no longer on this day/)).toBeVisible()
  await expect(button(page, 'Revise Time/Work')).toHaveCount(0)
})

test('a pay period opens scrolled to "This Week"', async ({page, platform}) => {
  const days = Array.from({length: 30}, (_, index) => {
    const date = new Intl.DateTimeFormat('en-CA').format(Date.now() + (index - 9) * DAY_MS)
    return {date, summary: {approval_status: 'Unapproved', total_hours: 0}}
  })
  const totals = {total_hours: 7.516666}
  platform.fail('GET /time-tracking/users/:userId/summary', {status: 200, body: {days, totals}, times: 'all'})
  await signIn(page)
  await openPeriod(page, new Date().toISOString())
  await expect(page.getByText('This Week')).toBeInViewport({ratio: 1})
})
