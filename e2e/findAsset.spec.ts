import type {Locator, Page} from '@playwright/test'

import {changeUser, expect, signIn, signOut, test} from './fixtures'

const SEARCH = 'GET /users/:userId/assets/search'

const searchBox = (page: Page) => page.getByTestId('search-bar-asset-search-bar')
const rows = (page: Page) => page.getByTestId(/^asset-picker-list-item-\d+$/)
const openPicker = (page: Page) => page.getByRole('button', {name: 'Find Asset'}).click()

test('"Find Asset" searches by name, and remembers recent assets, but not for the next user @tablet', async ({
  page,
  platform,
}) => {
  const [loader, other] = [...platform.data.assets.values()].filter(({company_id}) => company_id === 1854)
  loader.custom_name = 'Loader #5 & Co'
  await signIn(page)
  await openPicker(page)
  await expect(page.getByText('Begin typing to search for an asset')).toBeVisible()
  await page.keyboard.type('#5 & co', {delay: 30})
  await expect(rows(page)).toHaveText([/^Loader #5 & Co/])
  const asked = platform.requestsTo(SEARCH).map(({query}) => query)
  expect(new Set(asked.map(({value}) => value))).toEqual(new Set(['#5 & co']))
  expect(new Set(asked.map(({field}) => field)).size).toBe(7)
  expect(asked).toHaveLength(7)

  await rows(page).click()
  await expect(page.getByRole('heading', {name: 'Asset Loader #5 & Co'})).toBeVisible()
  await page.getByRole('button', {name: 'Back', exact: true}).click()

  await openPicker(page)
  await expect(searchBox(page)).toHaveValue('')
  await searchBox(page).fill(String(other.asset_id))
  await page.getByTestId(`asset-picker-list-item-${other.asset_id}`).click()
  await page.getByRole('button', {name: 'Back', exact: true}).click()
  await openPicker(page)
  await expect(rows(page)).toHaveText([new RegExp(`^${other.custom_name}`), /^Loader #5 & Co/])
  await rows(page).last().click()
  await expect(page.getByRole('heading', {name: 'Asset Loader #5 & Co'})).toBeVisible()
  await page.getByRole('button', {name: 'Back', exact: true}).click()

  await page.reload()
  await openPicker(page)
  await expect(rows(page)).toHaveCount(2)
  await changeUser(page, 104)
  await expect(rows(page)).toHaveCount(0)
  await openPicker(page)
  await expect(page.getByText('Begin typing to search for an asset')).toBeVisible()
  await expect(rows(page)).toHaveCount(0)
  await page.getByRole('button', {name: 'Close'}).click()

  await signOut(page)
  await signIn(page, 'Dana Whitfield')
  await openPicker(page)
  await expect(page.getByText('Begin typing to search for an asset')).toBeVisible()
  await expect(rows(page)).toHaveCount(0)
})

test('scrolling in "Find Asset" loads more assets, also after an error', async ({page, platform}) => {
  const pumps = [...platform.data.assets.values()].filter(({company_id}) => company_id === 1854).slice(0, 105)
  pumps.forEach((asset, index) => Object.assign(asset, {custom_name: `Pump ${index + 1}`}))
  await signIn(page)
  await openPicker(page)
  await searchBox(page).fill('pump')
  await rows(page).first().waitFor()
  platform.fail(SEARCH, {status: 400, times: 'all'})

  const scrollTo = (target: Locator) =>
    expect(async () => {
      await rows(page).last().hover()
      await page.mouse.wheel(0, 20_000)
      await expect(target).toBeVisible({timeout: 100})
    }).toPass({intervals: [100]})
  const tryAgain = page.getByRole('button', {name: 'Try again'})
  await scrollTo(tryAgain)
  platform.heal(SEARCH)
  await tryAgain.click()
  await scrollTo(page.getByText('Pump 105'))
})

test('on a slow line an asset waits for its status, so that nothing moves under the finger', async ({
  page,
  platform,
}) => {
  const asset = [...platform.data.assets.values()].find(({company_id}) => company_id === 1854)!
  await signIn(page)
  await openPicker(page)
  await searchBox(page).fill(String(asset.asset_id))
  platform.fail('GET /assets/:id', {delayMs: 2500, times: 'all'})
  platform.fail('GET /assets/:id/status', {delayMs: 3500, times: 'all'})
  await rows(page).click()
  const details = page.getByRole('heading', {name: 'ASSET DETAILS', exact: true})
  await details.waitFor()
  const place = await details.boundingBox()
  await page.waitForTimeout(1500)
  expect(await details.boundingBox()).toEqual(place)
})
