import type {Page} from '@playwright/test'

import {findSession} from '../local-platform/access'
import type {LocalPlatform} from '../local-platform/server'
import {expect, signIn, signOut, test} from './fixtures'

const UPLOAD = 'POST /trackers/:serial/ble-advertisements'
const MINUTE = 60_000

const uploads = (platform: LocalPlatform) => platform.requestsTo(UPLOAD)
const serials = (platform: LocalPlatform) => uploads(platform).map(({path}) => path.split('/')[2])

const ALL = [
  '0020096312',
  '0100000249',
  '665544332211',
  ...[305, 306, 307, 308, 309, 310, 401, 402].map(number => `OEMDD-BT-NODE-${number}`),
]

/** Gives the phone a position with the page's simulated time, but none if `window.isUnderground` is set. */
test.beforeEach(async ({page}) => {
  await page.context().grantPermissions(['geolocation'])
  await page.addInitScript(`navigator.geolocation.watchPosition = onFix => {
    if (!window.isUnderground)
      onFix({coords: {latitude: 36.15, longitude: -95.99}, timestamp: Date.now()})
    return 1
  }`)
  await page.clock.install()
  await page.reload()
})

/** Sends the advertisements of all tags several times, as real tags do. The app reports only a few tags at a time. */
async function hearAll(platform: LocalPlatform, page: Page) {
  for (let i = 0; i < 10; i++) {
    platform.advertise()
    await page.waitForTimeout(100)
  }
}

test('each Bluetooth tag nearby is reported once in five minutes, and never with an old position', async ({
  page,
  platform,
}) => {
  await signIn(page)
  await hearAll(platform, page)
  await expect.poll(() => serials(platform).sort()).toEqual(ALL)
  const {body} = uploads(platform).find(({path}) => path.includes('305'))!
  expect(body).toEqual({
    is_low_battery: true,
    signal_power: 0,
    last_seen: expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:]{8}\.\d{3}Z$/),
    rssi: -58,
    latitude: 36.15,
    longitude: -95.99,
    raw_payload: '0000000110010000000000001100000000000000000000010011000100000000000000000000001110000100',
    is_milwaukee: false,
  })

  platform.requests = []
  await page.clock.fastForward(4 * MINUTE)
  await hearAll(platform, page)
  expect(serials(platform)).toEqual([])
  await page.clock.fastForward(2 * MINUTE)
  await hearAll(platform, page)
  // The last tag is not known to the platform.
  await expect.poll(() => serials(platform).sort()).toEqual(ALL.slice(0, -1))

  platform.requests = []
  await page.evaluate('window.isUnderground = true')
  await page.clock.fastForward(10 * MINUTE)
  await hearAll(platform, page)
  expect(serials(platform)).toEqual([])
})

test('"BLE Gateway" lists the Bluetooth tags of the company, the nearest first @tablet', async ({
  page,
  platform,
}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-ble-gateway').click()
  await page.getByLabel('Scanning').waitFor()
  await page.clock.fastForward(30_000)
  await expect(page.getByText('No Devices Found')).toBeVisible()

  platform.fail('GET /companies/:id/trackers', {status: 400, times: 'all'})
  const refresh = page.getByRole('button', {name: 'Press here to refresh'})
  await refresh.click()
  await page.clock.fastForward(500)
  await page.getByLabel('Scanning').waitFor()
  await hearAll(platform, page)
  await page.clock.fastForward(30_000)
  platform.heal()
  await page.getByRole('button', {name: 'Try again'}).click()

  const rows = page.getByTestId(/^tag-row-/)
  await expect(rows).toHaveCount(9)
  await expect(rows.first()).toContainText(/Signal -58.*Machine Hours 0\.25.*OEMDD BT 20 Tracker.*Last Seen/)
  await expect(rows.last()).toContainText('MILWAUKEE ONE KEY')

  // The tag is no longer received.
  await page.clock.runFor(10 * MINUTE)
  await expect(rows.first()).toContainText(/Last Seen 1\d minutes ago/)

  platform.set({bluetooth: 'PoweredOff'})
  await expect(page.getByText('Bluetooth is turned off.')).toBeVisible()
  platform.set({bluetooth: 'PoweredOn'})
  await expect(page.getByText('Bluetooth is turned off.')).toBeHidden()

  // After a failed connection, the app sends a tag again at the next regular time or after a refresh.
  platform.requests = []
  platform.fail(UPLOAD, {drop: 'request', times: 'all'})
  await refresh.click()
  await page.clock.fastForward(500)
  await hearAll(platform, page)
  platform.heal()
  platform.requests = []
  await page.clock.fastForward(6 * MINUTE)
  await hearAll(platform, page)
  await expect.poll(() => serials(platform).sort()).toEqual(ALL)
  platform.requests = []
  await refresh.click()
  await page.clock.fastForward(500)
  await hearAll(platform, page)
  await expect.poll(() => serials(platform).sort()).toEqual(ALL)
})

test('looking up 100 Bluetooth tags sends only a few requests at a time', async ({page, platform}) => {
  const LOOKUP = 'GET /companies/:id/trackers'
  await signIn(page)
  await page.getByTestId('dashboard-tile-ble-gateway').click()
  await page.getByLabel('Scanning').waitFor()
  platform.fail(LOOKUP, {delayMs: 300, times: 'all'})
  const [{advertisement}] = platform.data.bluetoothTags
  platform.advertise(
    Array.from({length: 100}, (_, number) => {
      const message = Buffer.from('0100000000000000000384', 'hex')
      message.writeUInt32BE(4 * (number + 1), 3)
      const [service] = advertisement.serviceUUIDs!
      return {...advertisement, id: String(number), serviceData: {[service]: message.toString('base64')}}
    }),
  )
  await expect.poll(() => platform.requestsTo(LOOKUP).length).toBeGreaterThan(0)
  await page.getByRole('button', {name: 'Back'}).click()
  await page.waitForTimeout(1000)
  expect(platform.requestsTo(LOOKUP).length).toBeLessThan(20)
})

test('Bluetooth tags are reported in the name of the signed-in user, and not after sign-out', async ({
  page,
  platform,
}) => {
  const senders = () =>
    uploads(platform).map(
      ({status, headers}) =>
        `${status} ${findSession(platform, String(headers.authorization))?.user.first_name}`,
    )
  platform.set({tokenLifetimeSeconds: 600})
  await signIn(page)
  await page.clock.fastForward(11 * MINUTE)
  await hearAll(platform, page)
  await expect.poll(() => new Set(senders())).toEqual(new Set(['200 Marcus', '404 Marcus']))

  await signOut(page)
  platform.requests = []
  await hearAll(platform, page)
  expect(senders()).toEqual([])

  await signIn(page, 'Naomi Feld')
  await hearAll(platform, page)
  await expect.poll(() => new Set(senders())).toEqual(new Set(['200 Naomi', '404 Naomi']))
  await page.getByTestId('dashboard-tile-ble-gateway').click()
  await hearAll(platform, page)
  await page.clock.fastForward(30_000)
  await expect(page.getByTestId(/^tag-row-/)).toHaveText([/^OEMDD-BT-NODE-401/])
})
