import type {Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {expect, setInFront, signIn, signOut, test} from './fixtures'

const FLEET = 'POST /fleet-graphql/'

async function openAssets(page: Page) {
  await signIn(page)
  await page.getByTestId('dashboard-tile-assets').click()
}

const search = (page: Page) => page.getByPlaceholder('Search assets')
const clusters = (page: Page) => page.getByTestId('marker-cluster')
const markers = (page: Page) => page.getByTestId(/^asset-marker-/)
const rows = (page: Page) => page.getByTestId(/^asset-list-item-\d+$/)
const title = (page: Page) => page.getByTestId('asset-list-header-title')

/** Returns the number of machines on the map, both single ones and those in clusters. */
const countOnMap = async (page: Page) =>
  (await clusters(page).allTextContents()).reduce(
    (sum, text) => sum + Number(text),
    await markers(page).count(),
  )

const findAsset = ({data}: LocalPlatform, name: string) =>
  [...data.assets.values()].find(({custom_name}) => custom_name === name)!

/** Moves the page's clock forward by two minutes, so that the app considers its data old. */
const passMinutes = (page: Page) => page.evaluate(`{const {now} = Date; Date.now = () => now() + 120_000}`)

/** Returns the position of a marker on the screen. */
const placeOf = async (page: Page, assetId: number) => {
  const {x, y} = (await page.getByTestId(`asset-marker-${assetId}`).boundingBox())!
  return {x: Math.round(x), y: Math.round(y)}
}

test('an asset can be found on the map, and opened from its card or from the list @tablet', async ({
  page,
  platform,
}) => {
  await openAssets(page)
  const {asset_id} = findAsset(platform, 'AC-1001')
  await expect(clusters(page).first()).toBeVisible()
  const total = parseInt((await title(page).textContent())!)
  // Machines without a position are only in the list.
  await expect.poll(() => countOnMap(page)).toBeGreaterThan(total * 0.9)

  await search(page).click()
  await expect(rows(page).first()).toBeHidden()
  await search(page).fill('AC-1001')
  await expect(title(page)).toHaveText('1 asset')
  const marker = page.getByTestId(`asset-marker-${asset_id}`)
  await expect(marker).toBeInViewport()
  await page.waitForTimeout(700) // until the map has moved to the machine
  const before = await placeOf(page, asset_id)
  await marker.click()
  const card = page.getByTestId(`asset-list-item-${asset_id}`).first()
  await expect(title(page)).toBeHidden()
  await expect(card).toBeInViewport({ratio: 1})
  await card.click()
  await expect(page.getByRole('heading', {name: 'Asset AC-1001'})).toBeVisible()
  platform.report(asset_id, {engine_active: true})
  await page.getByRole('button', {name: 'Back', exact: true}).last().click()
  await expect(card).toContainText('Running')

  await page.getByRole('button', {name: 'Close', exact: true}).click()
  await expect(title(page)).toBeVisible()
  await expect.poll(() => placeOf(page, asset_id)).toEqual(before)
  await page.getByTestId(`asset-list-item-${asset_id}`).click()
  await expect(page.getByRole('heading', {name: 'Asset AC-1001'})).toBeVisible()

  await page.getByRole('button', {name: 'Edit additional details'}).click()
  await page.getByRole('textbox', {name: 'Asset name'}).fill('AC-1001 Shop')
  await page.getByRole('button', {name: 'Save', exact: true}).click()
  await expect(page.getByRole('heading', {name: 'Asset AC-1001 Shop'})).toBeVisible()
  await page.getByRole('button', {name: 'Back', exact: true}).last().click()
  await expect(page.getByTestId(`asset-list-item-${asset_id}`)).toContainText('AC-1001 Shop')

  await page.getByTestId('filter-button').click()
  await page.waitForTimeout(700)
  expect(await placeOf(page, asset_id)).toEqual(before)
  await page.getByTestId('asset-filter-header-left-button').click()
  await marker.click()
  await expect(title(page)).toBeHidden()
  await page.getByTestId('follow-assets-center-button').click()
  await expect(title(page)).toBeVisible()
})

test('the map shows live changes, and missed ones when the connection is back', async ({page, platform}) => {
  await openAssets(page)
  const {asset_id} = findAsset(platform, 'AC-1001')
  const status = platform.data.statuses.get(asset_id)!
  await search(page).fill('AC-1')
  const marker = page.getByTestId(`asset-marker-${asset_id}`)
  await expect(clusters(page).first()).toBeVisible()
  await search(page).fill('AC-1001')
  await expect(marker).toBeInViewport()
  await page.waitForTimeout(700)
  const before = await placeOf(page, asset_id)
  await expect(marker).toHaveAccessibleName('AC-1001, Off')

  const {latitude, longitude} = status.location!
  platform.report(asset_id, {engine_active: true, location: {latitude, longitude: longitude + 0.0005}})
  await expect(marker).toHaveAccessibleName('AC-1001, Running')
  await expect(rows(page).getByText('Running')).toBeVisible()
  const after = await placeOf(page, asset_id)
  expect(Math.abs(after.y - before.y)).toBeLessThan(3)
  expect(after.x).toBeGreaterThan(before.x + 10)

  // When the user returns to the map later, it shows the new state of the machines.
  await page.getByTestId('back-button').click()
  platform.report(asset_id, {engine_active: false, location: {latitude, longitude}})
  await passMinutes(page)
  await page.getByTestId('dashboard-tile-assets').click()
  await expect(marker).toHaveAccessibleName('AC-1001, Off')

  await page.context().setOffline(true)
  platform.topics.disconnect()
  platform.report(asset_id, {engine_active: true})
  await passMinutes(page)
  await page.context().setOffline(false)
  await expect(marker).toHaveAccessibleName('AC-1001, Running')
})

test('the map sends no requests in the background, and is updated afterwards', async ({page, platform}) => {
  await openAssets(page)
  const {asset_id} = findAsset(platform, 'AC-1001')
  await search(page).fill('AC-1001')
  const marker = page.getByTestId(`asset-marker-${asset_id}`)
  await expect(marker).toHaveAccessibleName('AC-1001, Off')
  /** Returns the number of live connections. The report makes the server notice closed ones. */
  const listeners = () => {
    platform.report(asset_id, {})
    return platform.topics.listenerCount('entry')
  }
  await expect.poll(listeners).toBe(1)

  await setInFront(page, false)
  platform.requests.length = 0
  platform.report(asset_id, {engine_active: true})
  await expect.poll(listeners).toBe(0)
  await page.waitForTimeout(3500) // the map moves its machines every three seconds
  await setInFront(page, true)
  expect(platform.requestsTo(FLEET)).toEqual([])
  await setInFront(page, false)
  await passMinutes(page)
  await setInFront(page, true)
  await expect(marker).toHaveAccessibleName('AC-1001, Running')

  await page.getByTestId(`asset-list-item-${asset_id}`).click()
  await expect(page.getByRole('heading', {name: 'Asset AC-1001'})).toBeVisible()
  await expect.poll(listeners).toBe(1)
  await setInFront(page, false)
  await expect.poll(listeners).toBe(0)
  platform.report(asset_id, {street: '5 Quarry Rd', city: 'Sapulpa'})
  await setInFront(page, true)
  await expect(page.getByRole('button', {name: /^Location.*5 Quarry Rd/s})).toBeVisible()
})

test('the asset list loads all pages after an error, and shows new assets', async ({page, platform}) => {
  platform.reset({assets: 16})
  await openAssets(page)
  await expect(title(page)).toHaveText('23 assets')
  const pages = () =>
    platform
      .requestsTo(FLEET)
      .map(({body}) => body as {operationName: string; variables: {page?: object}})
      .flatMap(({operationName, variables}) => (operationName === 'FetchPagedAssets' ? [variables.page] : []))

  platform.fail(`${FLEET} FetchPagedAssets`, {status: 500})
  await rows(page).last().hover()
  const tryAgain = page.getByRole('button', {name: 'Try again'})
  await expect(async () => {
    await page.mouse.wheel(0, 800)
    await expect(tryAgain).toBeInViewport({timeout: 200})
  }).toPass()
  await tryAgain.click()
  await expect(async () => {
    await page.mouse.wheel(0, 800)
    expect(await page.getByTestId('asset-list-item-skeleton').count()).toBe(0)
    expect(pages()).toHaveLength(3)
  }).toPass()
  // The failed page may have been loaded again after the next page, so the order doesn't matter.
  expect(pages()).toEqual(
    expect.arrayContaining([
      {from: 10, size: 10},
      {from: 20, size: 3},
    ]),
  )

  const [first] = platform.data.assets.values()
  const added = {...first, asset_id: 1, custom_name: 'NEW-1'}
  platform.data.statuses.set(1, {...platform.data.statuses.get(first.asset_id)!, asset_id: 1})
  const others = [...platform.data.assets]
  platform.data.assets.clear()
  for (const [id, asset] of [[1, added] as const, ...others]) platform.data.assets.set(id, asset)
  await page.getByTestId('back-button').click()
  await passMinutes(page)
  platform.requests.length = 0
  await page.getByTestId('dashboard-tile-assets').click()
  await expect(title(page)).toHaveText('24 assets')
  // The list has all rows. Only machines on the map may have been loaded one by one.
  await expect.poll(() => rows(page).count()).toBe(24)
  const cards = platform.requestsTo(`${FLEET} FetchHoverCardAsset`)
  expect(cards.length).toBeLessThanOrEqual(await markers(page).count())

  const press = (name: string) => page.getByRole('button', {name, exact: true}).last().click()
  await press('Add asset')
  await press('Attachment')
  await page.getByRole('textbox', {name: 'Asset name'}).fill('Auger 9')
  await press('Next')
  await press('Save')
  await press('View asset details')
  await press('Back')
  await expect(title(page)).toHaveText('25 assets')
  await expect(rows(page).filter({hasText: 'Auger 9'})).toHaveCount(1)

  await page.getByRole('button', {name: 'Refresh'}).press('Enter')
  await expect(rows(page).first()).toContainText('NEW-1')
})

test('the asset list keeps its position if a row gets the focus during screen rotation', async ({page}) => {
  await openAssets(page)
  await rows(page).first().waitFor()
  await page.waitForTimeout(500) // until the list stands still
  const before = await title(page).boundingBox()
  await page.setViewportSize({width: 844, height: 390})
  await page.waitForTimeout(500)
  await page.setViewportSize({width: 390, height: 844})
  await rows(page).nth(3).focus()
  await page.waitForTimeout(500)
  expect(await title(page).boundingBox()).toEqual(before)
})

test('asset filters are kept after a reload, but not after sign-out', async ({page}) => {
  test.slow() // starts the app three times
  await openAssets(page)
  await expect(clusters(page).first()).toBeVisible()
  await page.getByRole('region', {name: 'Map'}).hover()
  await page.mouse.wheel(0, -600)
  const badge = page.getByTestId('asset-filter-count-badge')
  await page.getByTestId('filter-button').click()
  await page.getByTestId('asset-filter-item-COMPUTED_STATUS').click()
  await page.getByRole('checkbox', {name: /^Off/}).click()
  await page.getByRole('checkbox', {name: /^Running/}).click()
  await page.getByTestId('asset-filter-header-left-button').last().click()
  await page.getByTestId('asset-filter-item-BRANCHES').click()
  await page.getByRole('checkbox', {name: /^Tulsa/}).click()
  const apply = page.getByTestId('show-assets-button')
  await expect(apply).toBeVisible()
  const count = (await apply.textContent())!.match(/\d+/)![0]
  await apply.click()
  await expect(badge).toHaveText('2')
  await expect(title(page)).toHaveText(`${count} assets`)
  await expect.poll(() => countOnMap(page)).toBe(Number(count))

  await search(page).fill('lift')
  await expect(title(page)).not.toHaveText(`${count} assets`)
  await page.reload()
  await page.getByTestId('dashboard-tile-assets').click()
  await expect(badge).toHaveText('2')
  await expect(search(page)).toHaveValue('')
  await expect(title(page)).toHaveText(`${count} assets`)

  await page.getByTestId('back-button').click()
  await signOut(page)
  await openAssets(page)
  await expect(clusters(page).first()).toBeVisible()
  await expect(badge).toHaveCount(0)
})

test('a failed asset search shows an error and "Try again", not an empty list', async ({page, platform}) => {
  platform.fail(FLEET, {status: 500, times: 'all'})
  await openAssets(page)
  await expect(page.getByText('The assets could not be loaded.')).toBeVisible()
  await expect(title(page)).toHaveText('Assets')
  platform.heal()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(clusters(page).first()).toBeVisible()

  platform.fail(`${FLEET} FetchMapAssetsFacet`, {status: 500})
  await search(page).fill('lift')
  await expect(page.getByText('The assets could not be put on the map.')).toBeVisible()
  await expect(markers(page).or(clusters(page))).toHaveCount(0)
  await expect(rows(page).first()).toBeVisible()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(markers(page).or(clusters(page)).first()).toBeVisible()

  await page.getByRole('button', {name: 'Clear search'}).click()
  await expect(search(page)).toBeFocused()
  await search(page).fill('no such machine')
  await expect(page.getByText(/^No Assets found/)).toBeVisible()
  await page.getByRole('button', {name: 'Open Filters'}).click()
  await page.getByTestId('clear-all-filters-button').click()
  await expect(search(page)).toHaveValue('')
})

test('the buttons on the map show the user, the geofences, or all assets', async ({page, context}) => {
  await openAssets(page)
  await expect(clusters(page).first()).toBeVisible()
  const all = await countOnMap(page)
  await page.getByTestId('center-user-location-button').click()
  await expect(page.getByText('Location Permission Denied.')).toBeVisible()

  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({latitude: 36.1459, longitude: -95.9676}) // a job site in Tulsa
  await page.reload()
  await page.getByTestId('dashboard-tile-assets').click()
  await expect(clusters(page).first()).toBeVisible()
  await expect(async () => {
    await page.getByTestId('center-user-location-button').click()
    expect(await countOnMap(page)).toBeLessThan(all / 2)
  }).toPass()
  await page.getByTestId('geofences-toggle-button').click()
  await expect(page.getByTestId('geofence-marker').nth(1)).toBeInViewport()
  const showAll = page.getByTestId('follow-assets-center-button')
  await showAll.click()
  await expect.poll(() => countOnMap(page)).toBe(all)
  await page.getByRole('region', {name: 'Map'}).hover()
  await page.mouse.wheel(0, -600)
  await expect.poll(() => countOnMap(page)).toBeLessThan(all)
  await showAll.click()
  await expect.poll(() => countOnMap(page)).toBe(all)
})
