import type {Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {expect, openFromWorkOrder, signIn, test} from './fixtures'

// When the company's day begins, it is still the previous day on this phone, because it is further west.
test.use({timezoneId: 'America/Los_Angeles'})

const TRIPS = 'GET /assets/:assetId/trips'
const TIMECARDS = 'GET /assets/:assetId/timecard'

const findTruck = ({data}: LocalPlatform) =>
  [...data.assets.values()].find(
    asset => asset.company_id === 1854 && asset.asset_type_id === 2 && asset.tracker_id && !asset.rental_id,
  )!

async function openTrips(page: Page, platform: LocalPlatform) {
  await signIn(page)
  await openFromWorkOrder(page, platform, findTruck(platform))
  await page.getByRole('button', {name: 'Trips'}).click()
}

/** The cards of the days that have trips. */
const days = (page: Page) => page.getByTestId(/^trips-card-/).filter({hasText: 'Show Map'})
const asked = (platform: LocalPlatform, route: string) => platform.requestsTo(route).map(({query}) => query)

test('a day lists its trips, and the map shows the trip that the user scrolls to @tablet', async ({
  page,
  platform,
}) => {
  await openTrips(page, platform)
  // Uses the second day, because the first one may be today, whose trips still change.
  const card = (await days(page).nth(1).getAttribute('data-testid'))!
  const date = card.replace('trips-card-', '')
  const day = page.getByTestId(card)
  const count = parseInt((await day.getByText(/^\d+ Trips$/).textContent())!)
  const title = new Date(date).toLocaleDateString('en-US', {
    timeZone: 'UTC',
    weekday: 'long',
    month: 'short',
    day: '2-digit',
    year: 'numeric',
  })

  platform.fail(TRIPS, {status: 503})
  await day.getByRole('button', {name: 'Show Map'}).click()
  await expect(day).toContainText('The trips could not be loaded.')
  await day.getByRole('button', {name: 'Show Map'}).click()
  await expect(day.getByTestId('start')).toHaveCount(count)
  await day.getByRole('button', {name: 'Hide Map'}).click()
  await expect(day.getByRole('region', {name: 'Map'})).toBeHidden()

  await day.getByText(/Trips$/).click()
  await expect(page.getByRole('heading', {name: title})).toBeVisible()
  expect(asked(platform, TRIPS).at(-1)).toMatchObject({
    company_time_start_date: date,
    company_time_end_date: date,
  })
  const trips = page.getByTestId('timeline-touchable')
  await expect(trips).toHaveCount(count)
  const way = page.locator('.leaflet-overlay-pane path').last()
  const first = await way.getAttribute('d')
  await trips.last().scrollIntoViewIfNeeded()
  await trips.last().hover()
  await page.mouse.wheel(0, 2000)
  await expect(way).not.toHaveAttribute('d', first!)

  const end = await trips.last().textContent()
  await trips.last().click()
  await expect(page.getByTestId('timeline-container')).toContainText(end!.slice(0, 15))
})

test('a running trip shows its start, distance and incidents so far', async ({page, platform}) => {
  const at = (minute: number) => new Date(Date.now() - (60 - minute) * 60_000).toISOString()
  const event = (id: number) => ({
    tracking_event_id: id,
    report_timestamp: at(id),
    location: {latitude: 36 + id / 1000, longitude: -96},
  })
  const incident = (id: number, typeId: number, more: object) => ({
    tracking_incident_id: id,
    tracking_incident_type_id: typeId,
    tracking_event_id: id,
    tracking_event: event(id),
    report_timestamp: at(id),
    ...more,
  })
  const trip = {
    trip_id: 1,
    asset_id: findTruck(platform).asset_id,
    start_timestamp: at(0),
    end_timestamp: null,
    start_street: '12 Quarry Rd',
    trip_distance_miles: 7.5,
    trip_time_seconds: 3605,
    events: [event(50), event(1)],
    incidents: [
      incident(40, 2, {duration: 90_000, optional_fields: {maxSpeed: 80.6}}),
      incident(20, 5, {duration: 299_000}),
      incident(10, 17, {}),
    ],
    hauling_trip_hauled_assets: [],
  }
  platform.fail(TRIPS, {status: 200, body: [trip], times: 'all'})
  const today = {date: new Date().toLocaleDateString('sv', {timeZone: 'America/Chicago'}), on_time: 3605}
  platform.fail(TIMECARDS, {status: 200, body: [{...today, trip_count: 1, distance: 7.5}]})
  await openTrips(page, platform)

  await page.getByTestId(`trips-card-${today.date}`).getByText('1 Trips').click()
  await page.getByTestId('timeline-touchable').click()
  await expect(page.getByTestId('timeline-container')).toHaveText(
    /12 Quarry RdIdling 4 minsSpeeding 1 min81 mphCurrently Running$/,
  )
  await expect(page.getByText('7.5 mi')).toBeVisible()
  await expect(page.getByText('60m 5s')).toBeVisible()
  await expect(page.getByTestId(/^incident-/)).toHaveCount(3)
})

test('scrolling loads earlier trips week by week, also after a failed request', async ({page, platform}) => {
  await openTrips(page, platform)
  const list = page.getByTestId(/^trips-card-/)
  await expect(list).toHaveCount(8) // waits for the last day, which is drawn later than the others
  platform.fail(TIMECARDS, {status: 503})
  await list.last().scrollIntoViewIfNeeded()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(list).toHaveCount(15)

  const [first, failed, again] = asked(platform, TIMECARDS)
  const week = ({start, end}: Record<string, unknown>) =>
    (Date.parse(String(end)) - Date.parse(String(start))) / 86_400_000
  expect([first, again].map(week)).toEqual([7, 7])
  expect(failed).toEqual(again)
  expect(again.end).toBe(first.start)
})
