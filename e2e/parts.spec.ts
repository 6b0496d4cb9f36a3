import type {Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {expect, findOpen, pressNotification, row, signIn, test} from './fixtures'

const REQUEST = 'POST /inventory/graphql StoreToWorkOrder'
const READ = 'POST /inventory/graphql PartsOnWorkOrder'

/** Creates the work order "Pump whines" with one gasket on it. Service Truck 12 has three hoses for it. */
function seedParts({data}: LocalPlatform) {
  const {inventory} = data
  const workOrder = findOpen({data} as LocalPlatform)
  workOrder.description = 'Pump whines'
  const find = (name: string) => inventory.parts.find(({partType}) => partType.description.startsWith(name))!
  const truck = inventory.stores.get(792)!
  const hose = {
    id: 1,
    store: truck,
    part: find('Hydraulic Hose'),
    cost: 48.3,
    location: 'Left door',
    threshold: 1,
    max: 4,
    total: 3,
    available: 2,
    reserved: {[workOrder.id]: 1},
  }
  const belt = {...hose, id: 2, part: find('Drive Belt'), cost: 24.75, available: 5, reserved: {}}
  inventory.stocks = [hose, belt]
  inventory.transactions = [
    {
      id: 1,
      from: truck,
      to: null,
      toId: workOrder.id,
      transactionStatus: 'COMPLETED',
      transactionType: 'STORE_TO_WORK_ORDER',
      memo: null,
      customId: null,
      createdBy: 'Dana Whitfield',
      dateCompleted: null,
      items: [{id: 1, part: find('Drain Plug Gasket'), quantity: 2, cost: 0.99}],
    },
  ]
  return {workOrder, inventory, hose}
}

async function openWorkOrder(page: Page) {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Pump whines').click()
}

async function beginRequest(page: Page) {
  await page.getByRole('button', {name: 'Add Part to Work Order'}).click()
  await page.getByRole('button', {name: 'Pulling Parts From'}).click()
  await page.getByPlaceholder('Search for a store').fill('truck')
  await page.getByRole('radio', {name: 'Service Truck 12'}).click()
  await page.getByRole('button', {name: 'View Inventory'}).click()
}

async function addPart(page: Page, name: string) {
  await page.getByRole('radio', {name}).click()
  await page.getByRole('button', {name: 'Add Part to Order'}).click()
}

const submit = (page: Page) => page.getByRole('button', {name: 'Submit', exact: true})

test('a parts request can be sent again after the store had too few parts @tablet', async ({
  page,
  platform,
}) => {
  const {workOrder, inventory, hose} = seedParts(platform)
  await openWorkOrder(page)
  await expect(page.getByText('$1.98')).toBeVisible()
  await beginRequest(page)
  await page.getByPlaceholder('Search for a part').fill('gates hydr')
  await expect(page.getByText('No Inventory Available')).toBeVisible()
  await page.getByRole('button', {name: 'Clear search'}).click()
  await expect(page.getByPlaceholder('Search for a part')).toBeFocused()
  await page.keyboard.type('hydraulic hose')
  await addPart(page, 'Hydraulic Hose')
  const more = page.getByRole('button', {name: 'One more'})
  await more.click()
  await more.click()
  await expect(page.getByText('3 / 3')).toBeVisible()
  await expect(more).toBeDisabled()
  await page.getByLabel('Memo').fill(' For the boom ')

  // A colleague has taken some of the hoses.
  hose.available = 0
  await submit(page).click()
  await expect(page.getByTestId('toast')).toHaveText(/^The store has only 1 left of “Hydraulic Hose/)
  await expect(page.getByText('3 / 3')).toBeVisible()
  hose.available = 2
  await submit(page).click()

  await expect(page.getByText('Awaiting Approval')).toBeVisible()
  await expect(page.getByText('$146.88')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveText(/Success!/)
  expect(platform.requestsTo(REQUEST).at(-1)).toMatchObject({
    body: {
      variables: {
        memo: 'For the boom',
        storeId: 792,
        workOrderId: workOrder.id,
        transactionStatus: 'SUBMITTED',
        transactionItems: [{costPerItem: 48.3, quantity: 3, partId: hose.part.id}],
      },
    },
  })
  expect(inventory.transactions).toHaveLength(2)
})

test('a parts request is not sent twice after a lost answer', async ({page, platform}) => {
  const {inventory} = seedParts(platform)
  await openWorkOrder(page)
  await beginRequest(page)
  await addPart(page, 'Drive Belt')

  // The answer of the request gets lost, and the app can't check whether the request has arrived.
  platform.fail(REQUEST, {drop: 'answer'})
  platform.fail(READ, {})
  platform.fail(READ, {status: 503})
  await submit(page).click()
  await expect(page.getByTestId('toast')).toHaveText(/^Your request may not have arrived/)
  await expect(page.getByText('1 / 5')).toBeVisible()

  await submit(page).click()
  await expect(page.getByText('Awaiting Approval')).toBeVisible()
  await expect(page.getByTestId('toast')).toHaveCount(0)
  expect(platform.requestsTo(REQUEST)).toHaveLength(1)
  expect(inventory.transactions).toHaveLength(2)
})

test('the user can leave while a parts request is being sent', async ({page, platform}) => {
  const {inventory} = seedParts(platform)
  await openWorkOrder(page)
  await beginRequest(page)
  await addPart(page, 'Drive Belt')
  const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
  const back = page.getByRole('button', {name: 'Back'})

  platform.fail(READ, {status: 503})
  platform.fail(REQUEST, {status: 503, delayMs: 1000})
  await submit(page).click()
  await back.click()
  await question.waitFor()
  await expect(page.getByTestId('toast')).toHaveText(/Check the parts of the work order before/)
  await expect(question).toHaveCount(0)
  await expect(page.getByText('1 / 5')).toBeVisible()

  platform.fail(REQUEST, {delayMs: 1500})
  await submit(page).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await back.click()
  await question.getByRole('button', {name: 'Leave'}).click()
  await expect(page.getByText('Total Cost')).toBeVisible()
  await expect(page.getByText('Processing')).toHaveCount(0)
  await expect(page.getByRole('alert')).toHaveText(/Your parts have been requested/)
  await expect(page.getByText('Awaiting Approval')).toBeVisible()
  expect(platform.requestsTo(REQUEST)).toHaveLength(2)
  expect(inventory.transactions).toHaveLength(2)
})

test('parts can be added after a failed permission request, and a store search scrolls to the top', async ({
  page,
  platform,
}) => {
  const {inventory} = seedParts(platform)
  const truck = inventory.stores.get(792)!
  for (let number = 100; number < 200; number++)
    inventory.stores.set(9000 + number, {...truck, id: 9000 + number, name: `Van ${number}`})
  platform.fail('POST /inventory/graphql UserAuthorizations', {status: 503})
  await openWorkOrder(page)

  await page.getByRole('button', {name: 'Add Part to Work Order'}).click()
  await page.getByRole('button', {name: 'Pulling Parts From'}).click()
  for (const name of ['Van 105', 'Van 112', 'Van 119', 'Van 126'])
    await page.getByRole('radio', {name}).scrollIntoViewIfNeeded()
  await expect(page.getByPlaceholder('Search for a store')).toBeInViewport() // only the list below it has scrolled
  await page.getByPlaceholder('Search for a store').fill('van')
  await expect(page.getByRole('radio', {name: 'Van 100'})).toBeInViewport()
})

test('changing the store or leaving asks before it discards the selected parts', async ({page, platform}) => {
  seedParts(platform)
  await openWorkOrder(page)
  await beginRequest(page)
  await addPart(page, 'Drive Belt')
  await page.getByRole('button', {name: 'Add Part', exact: true}).click()
  await expect(page.getByRole('radio', {name: 'Hydraulic Hose'})).toBeVisible()
  await expect(page.getByRole('radio', {name: 'Drive Belt'})).toHaveCount(0)
  await addPart(page, 'Hydraulic Hose')

  // The "Delete" button appears when it gets the keyboard focus. With the mouse, the user must slide the row to the
  // left.
  await page.getByRole('button', {name: 'Delete'}).last().focus()
  await page.getByRole('button', {name: 'Delete'}).last().click({trial: true})
  await page.getByRole('button', {name: 'One more'}).first().press('Enter')
  const box = (await page.getByText('2 / 5').boundingBox())!
  await page.mouse.move(box.x + 10, box.y + 5)
  await page.mouse.down()
  await page.mouse.move(box.x - 70, box.y + 5, {steps: 5})
  await page.mouse.move(box.x - 130, box.y + 5, {steps: 5})
  await page.mouse.up()
  await expect(page.getByText('2 / 5')).toBeVisible()
  await page.getByRole('button', {name: 'Delete'}).first().click()
  await expect(page.getByText('Drive Belt')).toHaveCount(0)
  await expect(page.getByText('1 / 3')).toBeVisible()

  const dialog = page.getByRole('alertdialog')
  await page.getByRole('button', {name: 'Pulling Parts From'}).click()
  await page.getByRole('radio', {name: 'Central Warehouse'}).click()
  await page.getByRole('button', {name: 'View Inventory'}).click()
  await expect(dialog).toContainText('Changing Stores will erase existing part data')
  await dialog.getByRole('button', {name: 'Cancel'}).click()
  await page.getByRole('button', {name: 'Close'}).click()

  await page.getByTestId('home-button-pressable').click()
  await expect(dialog).toContainText('All current data will be lost')
  await dialog.getByRole('button', {name: 'Cancel'}).click()
  await expect(page.getByText('1 / 3')).toBeVisible()

  // The known parts of the work order stay visible, although they could not be reloaded.
  platform.fail(READ, {status: 503})
  await page.getByRole('button', {name: 'Back'}).click()
  await dialog.getByRole('button', {name: 'Confirm'}).click()
  await expect(page.getByText('The parts could not be loaded.')).toBeVisible()
  await expect(page.getByText('Drain Plug Gasket')).toBeVisible()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(page.getByText('Total Cost')).toBeVisible()
})

test('a parts request is sent even if a notification opens another screen', async ({page, platform}) => {
  const {workOrder, inventory} = seedParts(platform)
  await signIn(page)
  platform.fail(READ, {status: 500, body: {message: 'Counting stock.'}})
  const routeParams = {workOrderId: String(workOrder.id), workOrderTitle: 'Pump whines'}
  await pressNotification(page, {routeName: 'WorkOrderPartList', routeParams})
  await expect(page.getByText('Counting stock. Please try again shortly.').last()).toBeVisible()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(page.getByText('Cost Per Item: $0.99')).toBeVisible()
  await expect(page.getByText('Pump whines')).toBeVisible()

  await page.getByRole('button', {name: 'Add Parts to Work Order'}).click()
  await page.getByRole('button', {name: 'Pulling Parts From'}).click()
  await page.getByRole('radio', {name: 'Service Truck 12'}).click()
  await page.getByRole('button', {name: 'View Inventory'}).click()
  await addPart(page, 'Drive Belt')
  platform.fail(REQUEST, {delayMs: 1500})
  await submit(page).click()
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: '84001'},
  })
  await expect.poll(() => inventory.transactions).toHaveLength(2)

  // The request has been sent, so the form must be closed. Otherwise the user could send it again.
  await expect(page.getByRole('alert')).toHaveText(/Success!/)
  await expect(page.getByRole('heading', {name: '-84001'})).toBeVisible()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(page.getByRole('heading', {name: 'Parts List'})).toBeVisible()
})
