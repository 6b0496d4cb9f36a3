import type {Page} from '@playwright/test'

import type {WorkOrder} from '@/api-types/workOrders'

import type {LocalPlatform} from '../local-platform/server'
import {expect, pressNotification, signIn, test} from './fixtures'

const MARCUS = 101
const OFF_RENT = 7

const findOpen = ({data}: LocalPlatform, fits: (workOrder: WorkOrder) => unknown) =>
  [...data.workOrders.values()].find(one => one.work_order_status_id === 1 && fits(one))!

const isMarcus = ({user_assignments}: WorkOrder) =>
  user_assignments.some(({user}) => user?.user_id === MARCUS)

const open = (page: Page, {id}: WorkOrder) =>
  pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(id)},
  })

test('assigning an asset to a work order keeps the selected asset after an error @tablet', async ({
  page,
  platform,
}) => {
  const workOrder = findOpen(platform, one => isMarcus(one) && one.work_order_type_id === 1)
  Object.assign(workOrder, {asset: null, asset_id: null})
  const asset = [...platform.data.assets.values()].find(({service_branch_id}) => service_branch_id === 1)!
  asset.custom_name = 'AA new here'
  await signIn(page)
  await open(page, workOrder)

  platform.fail('GET /companies/:companyId/serviced-assets', {status: 503})
  await page.getByText('No Asset Assigned').click()
  await page.getByRole('button', {name: 'Try again'}).click()
  await page.getByRole('button', {name: asset.custom_name}).click()

  platform.fail('PATCH /work-orders/:id', {status: 409, body: {message: 'The branch is counting stock.'}})
  const assign = page.getByRole('button', {name: 'Assign Asset'})
  await assign.click()
  await expect(page.getByText('The branch is counting stock.')).toBeVisible()
  platform.fail('PATCH /work-orders/:id', {drop: 'answer'})
  platform.fail('GET /assets/:id/status', {status: 503})
  await assign.click()
  await expect(assign).toBeHidden()
  await expect(page.getByRole('alert')).toHaveCount(0)
  await expect(page.getByText(asset.custom_name)).toBeVisible()
  await expect(page.getByText(platform.data.statuses.get(asset.asset_id)!.hours!.toFixed(2))).toBeVisible()
  expect(workOrder.asset_id).toBe(asset.asset_id)
})

test('a work order shows its asset even if loading it fails, and no link if access is refused', async ({
  page,
  platform,
}) => {
  const workOrder = findOpen(platform, one => isMarcus(one) && one.asset?.service_company_id)
  const asset = platform.data.assets.get(workOrder.asset_id!)!
  const read = 'GET /assets/:assetId'
  platform.fail(read, {status: 503, times: 'all'})
  await signIn(page)
  await open(page, workOrder)
  const tryAgain = page.getByRole('button', {name: 'The asset could not be refreshed.: Try again'})
  const link = page.getByRole('button', {name: asset.custom_name})
  await expect(link).toBeVisible()
  await expect(tryAgain).toBeVisible()

  // The work order can be loaded again. Only the request that checks the user's rights to the asset still fails.
  Object.assign(asset, {company_id: 2, service_company_id: null, rental_id: null})
  platform.heal()
  platform.fail(read, {status: 503})
  await tryAgain.click()
  await expect(tryAgain).toBeHidden()
  await expect(link).toBeHidden()
  await expect(page.getByText(asset.custom_name)).toBeVisible()
  expect(platform.requestsTo(read).slice(-2)).toMatchObject([{status: 503}, {status: 403}])
  await expect(page.getByRole('alert')).toHaveCount(0)
})

test('a work order updates the location of its asset live, but not the hours', async ({page, platform}) => {
  const workOrder = findOpen(platform, one => isMarcus(one) && one.asset?.equipment_id)
  const {asset_id, hours} = platform.data.statuses.get(workOrder.asset_id!)!
  await signIn(page)
  await open(page, workOrder)
  await expect(page.getByText(hours!.toFixed(2))).toBeVisible()
  await page.getByText('Show More Details').click()
  platform.topics.publish('asset-statuses', {asset_id, street: '5 Quarry Rd', city: 'Sapulpa', hours: 1})
  await expect(page.getByRole('button', {name: 'Location: 5 Quarry Rd Sapulpa'})).toBeVisible()
  await expect(page.getByText(hours!.toFixed(2))).toBeVisible()
})

test('the map shows the asset and the user, and does not move when the user moves', async ({
  page,
  platform,
  context,
}) => {
  const workOrder = findOpen(platform, one => isMarcus(one) && one.asset)
  const {asset_id, street, location} = platform.data.statuses.get(workOrder.asset_id!)!
  const standAt = (milesSouth: number) =>
    context.setGeolocation({...location!, latitude: location!.latitude - milesSouth / 69})
  await context.grantPermissions(['geolocation'])
  await standAt(40)
  await signIn(page)
  await open(page, workOrder)
  await page.getByText('Show More Details').click()
  await page.getByRole('button', {name: `Location: ${street}`}).click()

  const machine = page.getByTestId(`asset-marker-${asset_id}`)
  const user = page.getByTestId('userBubble')
  await expect(machine).toBeInViewport({ratio: 1})
  await expect(user).toBeInViewport({ratio: 1})
  await expect(page.locator('.leaflet-tile-loaded').first()).toBeVisible()
  const before = await machine.boundingBox()
  expect((await user.boundingBox())!.y - before!.y).toBeGreaterThan(300)

  await standAt(400)
  await expect(user).not.toBeInViewport()
  expect(await machine.boundingBox()).toEqual(before)
})

test('a service work order is created only once, even if the answer gets lost', async ({page, platform}) => {
  const workOrder = findOpen(platform, one => isMarcus(one) && one.asset)
  await signIn(page)
  await open(page, workOrder)
  platform.fail('POST /work-orders', {drop: 'answer'})
  const interval = page.getByRole('button', {name: 'Annual inspection'})
  await interval.click()
  await page.getByRole('button', {name: 'Generate Early'}).click()
  await expect(page.getByText('Service due on')).toBeVisible()

  const raised = Math.max(...platform.data.workOrders.keys())
  await expect(page.getByText(`WO-${raised}`)).toBeVisible()
  expect(platform.data.workOrders.get(raised)).toMatchObject({asset_id: workOrder.asset_id})
  expect(platform.requestsTo('POST /work-orders')).toHaveLength(1)
  await page.getByRole('button', {name: 'Back'}).last().click()
  await expect(page.getByText(`WO-${workOrder.id}`)).toBeVisible()
  await expect(interval).toBeHidden()
})

test.describe('the asset data of a work order', () => {
  for (const name of ['Priya Raman', 'Marcus Oyelaran']) {
    test(`shows ${name} the rental and its driver photos`, async ({page, platform}) => {
      const workOrder = findOpen(
        platform,
        ({asset, work_order_originator: originator}) =>
          originator?.originator_type_id === OFF_RENT && asset?.company_id === 1854 && !asset.rental_id,
      )
      const rental = platform.data.rentals.get(workOrder.work_order_originator!.originator_id!)!
      await signIn(page, name)
      await open(page, workOrder)
      await page.getByText('Show More Details').click()
      await expect(page.getByText(String(rental.rental_id))).toBeVisible()
      await expect(page.getByText(rental.order!.user!.company!.name)).toBeVisible()
      await page.getByRole('button', {name: 'View Photos'}).click()
      await page.getByRole('button', {name: 'Next photo'}).click()
      await expect(page.getByText('2 / 2')).toBeVisible()
      await page.getByRole('button', {name: 'Close photo'}).click()

      rental.rental_status = {rental_status_id: 9, name: 'Billed'}
      await page.getByRole('button', {name: 'Similar Issues'}).click()
      await page.getByRole('heading', {name: 'Similar Issues'}).waitFor()
      await page.getByRole('button', {name: 'Back'}).last().click()
      await expect(page.getByText('Billed')).toBeVisible()
      await expect(page.getByText('View Photos')).toBeVisible()
    })
  }

  test('shows customers no "Rental Info", and uses the units of their company', async ({page, platform}) => {
    const workOrder = findOpen(platform, ({asset, branch}) => asset && branch?.branch_id === 21)
    platform.data.statuses.get(workOrder.asset_id!)!.odometer = 1000
    await signIn(page, 'Owen Castellano')
    await open(page, workOrder)
    await expect(page.getByText('Kilometers', {exact: true}).locator('..')).toContainText('1609.34')
    await page.getByText('Show More Details').click()
    await expect(page.getByText('Similar Issues')).toBeVisible()
    await expect(page.getByText('Rental Info')).toBeHidden()
    expect(platform.requestsTo('GET /v2/assets/:assetId')).toEqual([])
  })
})
