import {expect, openApp, PICTURE, pressNotification, signIn, signOut, test} from './fixtures'
import {seedTasks, openTask} from './tasks'

test('answers and photos that are unsent at sign-out are sent later, and hidden from the next user', async ({
  page,
  platform,
}) => {
  const {workOrder, damage} = seedTasks(platform)
  workOrder.work_order_files = []
  await openTask(page, 'Damage')
  platform.fail('PATCH /work-order-text-items/:id', {status: 503})
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  const unsaved = page.getByText('1 answer is not sent yet. Ambrel keeps trying.')
  await unsaved.waitFor()

  platform.fail('PUT /uploads/:file', {delayMs: 5000})
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Photos', exact: true}).click()
  await (await chooser).setFiles([{name: 'a.png', mimeType: 'image/png', buffer: PICTURE}])
  const arrived = page.waitForResponse(response => response.request().method() === 'PUT')
  await page.getByRole('dialog').getByRole('button', {name: 'Cancel'}).click()

  await page.getByTestId('home-button-pressable').click()
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByTestId('logout-label').click()

  const open = async () => {
    await pressNotification(page, {
      routeName: 'WorkOrderDetailsRedesign',
      routeParams: {workOrderId: workOrder.id},
    })
    await page.getByText('0 / 2 tasks completed').first().waitFor()
  }
  await signIn(page, 'Dana Whitfield')
  await open()
  await arrived
  await expect(unsaved).toHaveCount(0)
  await expect(page.getByText('Your photos are being uploaded.')).toHaveCount(0)
  await page.getByRole('button', {name: 'Back'}).click()
  await signOut(page)

  await signIn(page)
  await open()
  await expect.poll(() => workOrder.work_order_files).toHaveLength(1)
  await expect.poll(() => damage).toMatchObject({text: 'Scratched'})
  await expect(unsaved).toHaveCount(0)
  expect(workOrder.work_order_files).toHaveLength(1)
})

test('a work order photo added offline is uploaded when the connection is back', async ({
  page,
  context,
  platform,
}) => {
  const {workOrder} = seedTasks(platform)
  workOrder.work_order_files = []
  await openTask(page, 'Damage')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  await context.setOffline(true)
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Photos', exact: true}).click()
  await (await chooser).setFiles([{name: 'a.png', mimeType: 'image/png', buffer: PICTURE}])
  await page.getByRole('dialog').getByRole('button', {name: 'Cancel'}).click()
  await expect(page.getByText('1 of your photos could not be uploaded.')).toBeVisible()
  await page.getByTestId('home-button-pressable').click()

  await page.getByRole('button', {name: 'Open menu'}).click()
  const uploads = page.getByRole('button', {name: /^Work Order Uploads/})
  await expect(uploads).toHaveAccessibleName(/Failed$/)
  await uploads.click()
  await page.getByRole('button', {name: `Work Order ${workOrder.id}`}).click()
  await expect(page.getByText('1 of your photos could not be uploaded.')).toBeVisible()

  await context.setOffline(false)
  await expect.poll(() => workOrder.work_order_files).toHaveLength(1)
})

test('unsent answers and photos of a deleted work order can be read and discarded', async ({
  page,
  platform,
}) => {
  const {workOrder} = seedTasks(platform)
  await openTask(page, 'Damage')
  const gone = {status: 404, body: {message: 'No such work order.'}, times: 'all'} as const
  platform.fail('GET /work-orders/:id', gone)
  platform.fail('POST /work-orders/:id/file', gone)
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Photos', exact: true}).click()
  await (await chooser).setFiles([{name: 'a.png', mimeType: 'image/png', buffer: PICTURE}])
  await page.getByRole('dialog').getByText('No such work order.').waitFor()

  await page.reload()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: workOrder.id},
  })
  const discard = page.getByRole('button', {name: 'Discard', exact: true})
  const confirm = page.getByRole('alertdialog').getByRole('button', {name: 'Discard', exact: true})
  await page.getByText('Scratched').waitFor()
  await discard.click()
  await confirm.click()
  await expect(page.getByText('Scratched')).toHaveCount(0)
  const photos = page.getByRole('button', {name: '1 of your photos could not be uploaded.'})
  await photos.click()
  await discard.click()
  await confirm.click()
  await expect(photos).toHaveCount(0)

  await page.reload()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  await page.waitForTimeout(1000)
  await expect(page.getByTestId('toast')).toHaveCount(0)
})

test('answers and photos added offline are sent after a restart of the app', async ({
  page,
  context,
  platform,
}) => {
  const {workOrder, damage} = seedTasks(platform)
  workOrder.work_order_files = []
  await openTask(page, 'Damage')
  await context.setOffline(true)
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Photos', exact: true}).click()
  await (await chooser).setFiles([{name: 'a.png', mimeType: 'image/png', buffer: PICTURE}])
  await page.getByRole('dialog').getByRole('button', {name: 'Cancel'}).click()
  await page.getByText('1 of your photos could not be uploaded.').waitFor()
  await page.close()

  await context.setOffline(false)
  const restarted = await context.newPage()
  await openApp(restarted, platform)
  await signIn(restarted)
  await expect.poll(() => workOrder.work_order_files).toHaveLength(1)
  await expect.poll(() => damage).toMatchObject({text: 'Scratched'})
})

test('a refused answer is kept after a restart, and not retried automatically', async ({page, platform}) => {
  const {workOrder, damage} = seedTasks(platform)
  await openTask(page, 'Damage')
  const route = 'PATCH /work-order-text-items/:id'
  platform.fail(route, {status: 409, body: {message: 'This list is closed.'}})
  await page.getByLabel('Answer: Damage').fill('Scratched')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  const unsaved = page.getByRole('button', {name: 'What you entered for “Damage” is not saved yet'})
  await unsaved.waitFor()

  await page.reload()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: workOrder.id},
  })
  await unsaved.click()
  await expect(page.getByRole('dialog').getByText('This list is closed.')).toBeVisible()
  expect(platform.requestsTo(route)).toHaveLength(1)
  await page.getByRole('dialog').getByRole('button', {name: 'Try again'}).click()
  await expect.poll(() => damage).toMatchObject({text: 'Scratched'})
})
