import type {Page, Response} from '@playwright/test'

import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'

import type {LocalPlatform} from '../local-platform/server'
import {
  expect,
  findOpen,
  openFromWorkOrder,
  pressNotification,
  pressTwice,
  signIn,
  signOut,
  test,
} from './fixtures'

type Asset = AssetRecord & {company_id: number}

const CORVANE = 1854
const HUDSON = 4410
const ON_RENT = 5

const findAsset = (
  {data}: LocalPlatform,
  fits: (asset: Asset, status: AssetStatusRecord) => unknown,
  companyId = CORVANE,
) =>
  [...data.assets.values()].find(
    asset => asset.company_id === companyId && fits(asset, data.statuses.get(asset.asset_id)!),
  )!

const isBetween = (value: number, low: number, high: number) => value >= low && value <= high

const isMachine = ({asset_type_id}: Asset, {hours}: AssetStatusRecord) => asset_type_id === 1 && hours

const heading = (page: Page, name: string) => page.getByRole('heading', {name, exact: true})
const back = (page: Page) => page.getByRole('button', {name: 'Back', exact: true}).last()
const fact = (page: Page, title: string) => page.getByTestId(`asset-detail-line-item-${title}`)
const save = (page: Page) => page.getByRole('button', {name: 'Save', exact: true})

const openEditor = async (page: Page) => {
  await page.getByRole('button', {name: 'Edit additional details'}).click()
  await expect(heading(page, 'Additional Details')).toBeVisible()
}

test('asset details show the live location, and can open another asset on top @tablet', async ({
  page,
  platform,
}) => {
  const truck = findAsset(platform, ({asset_type_id}, {speed}) => asset_type_id === 2 && speed)
  const lift = findAsset(platform, isMachine)
  await signIn(page)
  platform.fail('GET /assets/:id/status', {delayMs: 8000, status: 503, times: 'all'})
  await openFromWorkOrder(page, platform, truck)

  // The other details don't wait for the status, and are shown even if it can't be loaded.
  await expect(heading(page, `Asset ${truck.custom_name}`)).toBeVisible()
  await expect(heading(page, 'STATUS')).toBeVisible({timeout: 6000})
  await expect(page.getByText('The live status could not be loaded.')).toBeVisible()
  platform.heal('GET /assets/:id/status')
  // A real click takes so long that the work order below might load the status first, and the button would go.
  await page.getByRole('button', {name: /Try again/}).dispatchEvent('click')
  await expect(page.getByText('The live status could not be loaded.')).toBeHidden()

  const {asset_id} = truck
  const marker = page.getByTestId(`asset-marker-${asset_id}`)
  await expect(marker).toBeInViewport()
  const stands = {asset_id, speed: 0, engine_active: false, street: '5 Quarry Rd', city: 'Sapulpa'}
  platform.topics.publish('asset-statuses', {...stands, location: {latitude: 41, longitude: -94}})
  await expect(page.getByRole('button', {name: /^Location.*5 Quarry Rd/s})).toBeVisible()
  await expect(marker).toBeInViewport()
  // The line with the speed stays, so that the lines below it don't move.
  await expect(page.getByText('Speed', {exact: true})).toBeVisible()

  await page.getByRole('button', {name: 'Work Orders', exact: true}).click()
  const other = findOpen(platform)
  Object.assign(other, {asset: lift, asset_id: lift.asset_id})
  await page.getByTestId(`work-order-row-${other.id}`).click()
  await page.getByRole('button', {name: lift.custom_name}).click()
  await expect(heading(page, `Asset ${lift.custom_name}`)).toBeVisible()
  await back(page).click()
  await back(page).click()
  await back(page).click()
  await expect(heading(page, `Asset ${truck.custom_name}`)).toBeVisible()
})

test('a refused asset shows the reason instead of cached details', async ({page, platform}) => {
  const lift = findAsset(platform, isMachine)
  await signIn(page)
  const workOrder = await openFromWorkOrder(page, platform, lift)
  await expect(heading(page, 'STATUS')).toBeVisible()
  const isWholeAsset = (response: Response) =>
    response.url().endsWith(`/assets/${lift.asset_id}`) && !response.request().headers()['x-fields']
  const reloaded = page.waitForResponse(isWholeAsset)
  await back(page).click()
  await reloaded
  // From now on, the server refuses access to the asset. The work order still shows the link.
  platform.fail('GET /assets/:id', {status: 403, body: {message: 'This asset was sold.'}, times: 'all'})
  await page.getByRole('button', {name: lift.custom_name}).click()
  await expect(page.getByText('This asset was sold.').last()).toBeVisible()
  await expect(heading(page, 'STATUS')).toBeHidden()
  await back(page).click()
  await expect(heading(page, `WO-${workOrder.id}`)).toBeVisible()
})

test('"Inspect" is shown to the owner of a rented asset, not to the renter', async ({page, platform}) => {
  const rental = [...platform.data.rentals.values()].find(
    ({rental_status_id, order}) =>
      rental_status_id === ON_RENT && order?.purchase_order?.company_id === HUDSON,
  )!
  const {asset_id, custom_name} = platform.data.assets.get(rental.equipment_id!)!
  const openMachine = async () => {
    await pressNotification(page, {action: 'view-rental', rental_id: rental.rental_id})
    await page.getByRole('button', {name: custom_name}).click()
    await expect(fact(page, 'Asset ID')).toContainText(String(asset_id))
  }
  const inspect = page.getByRole('button', {name: 'Inspect', exact: true})
  await signIn(page, 'Owen Castellano')
  // Opened from the asset search, not from its rental: its own record must also show that it is on rent.
  await page.getByTestId('find-asset-modal-find-asset-button').click()
  await page.getByTestId('search-bar-asset-search-bar').fill(custom_name)
  await page.getByTestId(`asset-picker-list-item-${asset_id}`).click()
  await expect(fact(page, 'Owned By')).toContainText('- -')
  await expect(inspect).toBeHidden()
  await expect(page.getByRole('button', {name: 'Rental Details'})).toBeVisible()
  await back(page).click()
  await signOut(page)

  await signIn(page)
  // The owner is known only after the asset's record has been loaded. The button "Inspect" must be visible before and
  // after that, so that nothing moves.
  platform.fail('GET /assets/:id', {delayMs: 1500})
  await openMachine()
  await expect(inspect).toBeVisible()
  await expect(fact(page, 'Owned By')).toContainText('Corvane')
  await expect(inspect).toBeVisible()
})

test('saving an asset sends only the changed fields, also after a retry', async ({page, platform}) => {
  const lift = findAsset(platform, (asset, status) => isMachine(asset, status) && asset.tracker_id)
  const status = platform.data.statuses.get(lift.asset_id)!
  const {tracker_id} = lift
  const [seen, unseen] = [CORVANE * 10, 77].map(organization_id => ({organization_id}))
  lift.organizations_assets = [seen, unseen]
  await signIn(page, 'Dana Whitfield')
  await openFromWorkOrder(page, platform, lift)
  await openEditor(page)

  // While the form is open, the machine continues to run, and a colleague changes its year.
  const before = status.hours!
  const hours = before + 3
  status.hours = hours
  platform.topics.publish('asset-statuses', {asset_id: lift.asset_id, hours})
  lift.year = 2001
  await page.getByLabel('Asset name', {exact: true}).fill('Loader #5 & co')
  await page.getByRole('button', {name: 'Clear Groups'}).click()
  await page.getByLabel('Hours', {exact: true}).fill('')
  await save(page).click()
  await expect(page.getByText('Please check: Hours')).toBeVisible()
  await page.getByLabel('Hours', {exact: true}).fill(String(before))
  platform.fail('PATCH /assets/:id', {status: 409, body: {message: 'The name is taken.'}})
  await save(page).click()
  await expect(page.getByText('Error updating Asset: The name is taken.')).toBeVisible()
  await expect(page.getByLabel('Asset name', {exact: true})).toHaveValue('Loader #5 & co')

  platform.fail('PATCH /assets/:id', {drop: 'answer'})
  platform.fail('PUT /assets/:id/organizations', {status: 500})
  await save(page).click()
  await expect(page.getByRole('alert')).toHaveText('Error updating asset organizations.')
  await save(page).click()
  await expect(heading(page, 'Asset Loader #5 & co')).toBeVisible()
  await expect(fact(page, 'Groups')).toContainText('- -')

  const changes = platform.requestsTo('PATCH /assets/:id').map(({body}) => JSON.stringify(body))
  expect([...new Set(changes)]).toEqual(['{"custom_name":"Loader #5 & co"}'])
  expect(lift).toMatchObject({tracker_id, year: 2001, organizations_assets: [unseen]})
  expect(status.hours).toBe(hours)
})

test("the asset form warns before it overwrites a colleague's change or discards typed text", async ({
  page,
  platform,
}) => {
  const lift = findAsset(platform, isMachine)
  await signIn(page, 'Dana Whitfield')
  // The asset has no price yet, and the user may not see groups.
  platform.fail('GET /assets/:id/purchase-history-v2', {status: 404, times: 'all'})
  platform.fail('GET /users/:id/organizations', {status: 403, times: 'all'})
  await openFromWorkOrder(page, platform, lift)
  await openEditor(page)
  const price = page.getByLabel('Purchase Price ($)', {exact: true})
  await price.fill('12500')
  await page.getByLabel('Serial Number', {exact: true}).fill('AB 12')
  await expect(price).toHaveValue('12,500.00')
  lift.serial_number = 'CD 34'
  platform.fail('GET /assets/:id', {drop: 'request', times: 'all'})
  await save(page).click()
  await expect(page.getByRole('alert')).toContainText('Your changes could not be saved.')
  platform.heal('GET /assets/:id')
  await save(page).click()
  await expect(page.getByRole('alert')).toContainText('Serial Number: CD 34')
  expect(platform.requestsTo('PATCH /assets/:id')).toEqual([])
  await pressTwice(save(page))
  await expect(fact(page, 'Serial Number')).toContainText('AB 12')
  expect(platform.requestsTo('POST /purchase-history-v2/:type')).toMatchObject([{body: {oec: 12500}}])

  await openEditor(page)
  await page.getByLabel('Asset name', {exact: true}).fill('Half a na')
  await back(page).click()
  await page.getByRole('button', {name: 'Keep Editing'}).click()
  await expect(page.getByLabel('Asset name', {exact: true})).toHaveValue('Half a na')
  await back(page).click()
  await page.getByRole('button', {name: 'Discard', exact: true}).click()
  await expect(heading(page, `Asset ${lift.custom_name}`)).toBeVisible()
})

test('the asset form closes after saving, even behind another screen', async ({page, platform}) => {
  const lift = findAsset(platform, isMachine)
  platform.fail('GET /users/:id/organizations', {status: 204, times: 'all'}) // the company has no groups
  await signIn(page)
  await openFromWorkOrder(page, platform, lift)
  await openEditor(page)
  await page.getByLabel('Serial Number', {exact: true}).fill('AB 12')
  platform.fail('PATCH /assets/:id', {delayMs: 1000})
  await save(page).click()
  const {id} = findOpen(platform)
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(id)},
  })
  await expect(heading(page, `WO-${id}`)).toBeVisible()
  await expect.poll(() => platform.requestsTo('GET /assets/:id').length).toBeGreaterThan(3)
  await back(page).click()
  await expect(fact(page, 'Serial Number')).toContainText('AB 12')
  await expect(heading(page, 'Additional Details')).toBeHidden()

  // The user presses "Back" while the form is being saved. When it is saved, the question disappears together with the
  // form, and the screen below it stays open.
  await openEditor(page)
  await page.getByLabel('Serial Number', {exact: true}).fill('EF 56')
  platform.fail('PATCH /assets/:id', {delayMs: 3000})
  await save(page).click()
  await back(page).click()
  const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
  await expect(question).toContainText('Saving goes on')
  await expect(question).toBeHidden()
  await expect(fact(page, 'Serial Number')).toContainText('EF 56')

  // If the user leaves before the form is saved, a message tells them that saving has failed.
  await openEditor(page)
  await page.getByLabel('Serial Number', {exact: true}).fill('GH 78')
  platform.fail('PATCH /assets/:id', {delayMs: 3000, status: 409, body: {message: 'The number is taken.'}})
  await save(page).click()
  await back(page).click()
  await question.getByText('Leave', {exact: true}).click()
  await expect(page.getByRole('alert')).toContainText('The number is taken.')
  await expect(fact(page, 'Serial Number')).toContainText('EF 56')
})

test('an asset can get another make, and a model that is not in the list', async ({page, platform}) => {
  const lift = findAsset(
    platform,
    (asset, status) => isMachine(asset, status) && asset.make?.name !== 'Bobcat',
  )
  await signIn(page)
  await openFromWorkOrder(page, platform, lift)
  await page.getByRole('button', {name: 'Edit asset details'}).click()
  await page.getByRole('button', {name: /^Make/}).click()
  const makes = page.getByRole('dialog', {name: 'Select Make'})
  await makes.getByPlaceholder('Search').fill('bob')
  await makes.getByRole('radio', {name: 'Bobcat'}).click()
  const models = page.getByRole('dialog', {name: 'Select Model'})
  await models.getByPlaceholder('Search').fill('T999')
  await models.getByRole('button', {name: 'Add T999 as your model'}).click()
  await save(page).click()
  await expect(fact(page, 'Make')).toContainText('Bobcat')
  await expect(fact(page, 'Model')).toContainText('T999')
  expect(lift).toMatchObject({make: {name: 'Bobcat'}, equipment_model: null, model: 'T999'})
})

test('the odometer can be edited in kilometers, and a refused tracker is not attached', async ({
  page,
  platform,
}) => {
  platform.set({flags: {AmbrelEditAssetV2: false}})
  const truck = findAsset(
    platform,
    ({asset_type_id, tracker_id}, {hours}) => asset_type_id === 2 && tracker_id && hours,
    HUDSON,
  )
  const status = platform.data.statuses.get(truck.asset_id)!
  Object.assign(status, {odometer: 100, hours: 800})
  await signIn(page, 'Owen Castellano')
  const workOrder = [...platform.data.workOrders.values()].find(({branch_id}) => branch_id === 21)!
  Object.assign(workOrder, {asset: truck, asset_id: truck.asset_id})
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(workOrder.id)},
  })
  await page.getByRole('button', {name: truck.custom_name}).click()

  await page.getByRole('button', {name: 'Kilometers 160.93'}).click()
  const odometer = page.getByLabel('Odometer (kilometers)', {exact: true})
  await expect(odometer).toHaveValue('160.93')
  // The machine reports a new odometer reading. It must not replace what the user has typed.
  await odometer.fill('1,200 km')
  platform.topics.publish('asset-statuses', {asset_id: truck.asset_id, odometer: 101})
  await expect(save(page)).toBeDisabled()
  await odometer.fill('')
  await expect(save(page)).toBeDisabled()
  await odometer.fill('321.87')
  platform.fail('PATCH /assets/:id', {status: 409, body: {message: 'The meter is sealed.'}})
  await save(page).click()
  await expect(page.getByText('The meter is sealed.')).toBeVisible()
  await expect(odometer).toHaveValue('321.87')
  await pressTwice(save(page))
  await expect(page.getByRole('button', {name: 'Kilometers 321.87'})).toBeVisible()
  expect(platform.requestsTo('PATCH /assets/:id')).toHaveLength(2)
  expect(status.odometer).toBeCloseTo(200, 1)

  platform.fail('PATCH /assets/:id', {status: 409, body: {message: 'The tracker is on another machine.'}})
  const old = platform.data.assets.get(truck.asset_id)!.tracker!.device_serial!
  await page.getByRole('button', {name: /^Tracker/}).click()
  const trackers = page.getByRole('dialog', {name: 'Select Tracker'})
  const [, serial] = /: (\d+)/.exec(
    await trackers
      .getByText(/: \d+$/)
      .first()
      .innerText(),
  )!
  await trackers.getByRole('button', {name: serial}).click()
  const select = trackers.getByRole('button', {name: 'Select', exact: true})
  await select.click()
  await expect(page.getByText('The tracker is on another machine.')).toBeVisible()
  await trackers.getByRole('button', {name: 'Close'}).click()
  await expect(page.getByRole('button', {name: /^Tracker/})).toContainText(old)
  await page.getByRole('button', {name: /^Tracker/}).click()
  await trackers.getByRole('button', {name: serial}).click()
  await pressTwice(select)
  await expect(page.getByRole('button', {name: /^Tracker/})).toContainText(serial)
  expect(platform.requestsTo('PATCH /assets/:id')).toHaveLength(4)

  // The tracker is now assigned, so the list must not offer it, even before the list has been reloaded.
  platform.fail('GET /companies/:id/trackers', {delayMs: 3000})
  await page.getByRole('button', {name: /^Tracker/}).click()
  await trackers.getByPlaceholder('Search').waitFor()
  expect(await trackers.getByRole('button', {name: serial}).count()).toBe(0)
})

test('pressing "Inspect" or "Generate Early" twice creates only one work order', async ({page, platform}) => {
  const lift = findAsset(platform, (asset, status) => isMachine(asset, status) && !asset.rental_id)
  const {workOrders} = platform.data
  for (const [id, {asset_id}] of workOrders) if (asset_id === lift.asset_id) workOrders.delete(id)
  await signIn(page)
  await openFromWorkOrder(page, platform, lift)
  await page.getByRole('button', {name: 'Inspect', exact: true}).click()
  await expect(page.getByRole('heading', {name: /^INSP-/})).toBeVisible()
  await back(page).click()
  await page.getByRole('button', {name: 'Inspect', exact: true}).click()
  await expect(page.getByRole('heading', {name: /^INSP-/})).toBeVisible()
  await back(page).click()
  expect(platform.requestsTo('POST /work-orders')).toHaveLength(1)

  const service = page.getByRole('button', {name: 'Annual inspection'}).last()
  await service.click()
  const generate = page.getByRole('button', {name: 'Generate Early'})
  platform.fail('POST /work-orders', {status: 400})
  await generate.click()
  await expect(page.getByRole('alert')).toHaveText(/could not be created/)
  await pressTwice(generate)
  await expect(page.getByText('Service due on')).toBeVisible()
  await expect(page.getByRole('alert')).toBeHidden()
  await back(page).click()
  await expect(heading(page, `Asset ${lift.custom_name}`)).toBeVisible()
  await expect(service).toBeHidden()
  expect(platform.requestsTo('POST /work-orders')).toHaveLength(3)
})

test('the app stays on "Trips" if a work order is created in the background', async ({page, platform}) => {
  const lift = findAsset(platform, (asset, status) => isMachine(asset, status) && !asset.rental_id)
  await signIn(page)
  await openFromWorkOrder(page, platform, lift)
  await page.getByRole('button', {name: 'Annual inspection'}).last().click()
  platform.fail('POST /work-orders', {delayMs: 1500})
  await page.getByRole('button', {name: 'Generate Early'}).click()
  await page.getByRole('button', {name: 'Trips'}).click()
  await expect(page.getByRole('alert')).toHaveText(/Successfully Created WO-/)
  await expect(heading(page, 'Trips')).toBeVisible()
})

test('the tabs of diagnostic codes are correct after errors and late answers', async ({page, platform}) => {
  const lift = findAsset(
    platform,
    (asset, status) => isMachine(asset, status) && isBetween(asset.diagnostic_codes!.length, 11, 19),
  )
  const codes = platform.data.diagnosticCodes.get(lift.asset_id)!
  const active = codes.filter(({cleared}) => !cleared)
  for (const code of active)
    code.failure_mode_identifier = {failure_mode_identifier: 0, description: 'Above range'}
  const cards = page.getByRole('heading', {name: /^Code:/})
  const more = page.getByRole('button', {name: 'Load More'})
  await page.setViewportSize({width: 390, height: 15_000}) // otherwise, only the cards near the screen are rendered
  await signIn(page)
  await openFromWorkOrder(page, platform, lift)
  platform.fail('GET /assets/:id/codes', {status: 500})
  await page.getByRole('button', {name: 'Diagnostic Codes'}).click()
  await expect(page.getByText('The diagnostic codes could not be loaded.')).toBeVisible()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(cards).toHaveCount(10)
  await expect(page.getByText('Failure Identifier0').first()).toBeVisible()
  expect(platform.requestsTo('GET /assets/:id/codes')[0].headers).toMatchObject({'application-id': '3'})

  platform.fail('GET /assets/:id/codes', {status: 500})
  await more.click()
  await expect(page.getByText('The next codes could not be loaded.')).toBeVisible()
  platform.fail('GET /assets/:id/codes', {delayMs: 1000})
  const lateAnswer = page.waitForResponse(/codes\?page=2/)
  await more.click()
  await page.getByRole('tab', {name: 'Cleared'}).click()
  await lateAnswer
  await expect(cards).toHaveCount(codes.length - active.length)
  await page.getByRole('tab', {name: 'Active'}).click()
  await expect(cards).toHaveCount(10)
  await more.click()
  await expect(cards).toHaveCount(active.length)
  await expect(more).toBeHidden()
})
