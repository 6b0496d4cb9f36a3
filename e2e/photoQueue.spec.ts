import type {Page} from '@playwright/test'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'

import type {LocalPlatform} from '../local-platform/server'
import {expect, expectSilentReload, openApp, PICTURE, signIn, signOut, test} from './fixtures'
import {expectTask, seedTasks, openTask} from './tasks'

/** Makes a photo file. Different contents give different photos. */
const photo = (name: string, content = name) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.concat([PICTURE, Buffer.from(content)]),
})
type Photo = ReturnType<typeof photo>

const dialog = (page: Page) => page.getByRole('dialog')

/** Adds photos to the open task. */
async function addPhotos(page: Page, ...photos: Photo[]) {
  await dialog(page).getByRole('button', {name: 'Add photo'}).first().click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Select from library'}).click()
  await (await chooser).setFiles(photos)
  await expect(page.getByRole('button', {name: 'Select from library'})).toHaveCount(0)
}

/** Returns the contents of the photos that the server has stored for a task. */
const contentsOf = ({data}: LocalPlatform, task: WorkOrderTaskItem) =>
  task.photos.map(({url}) => data.uploads.get(url.slice(url.lastIndexOf('/') + 1))?.content.toString())

const expectPhotos = (platform: LocalPlatform, task: WorkOrderTaskItem, ...photos: Photo[]) =>
  expect
    .poll(() => contentsOf(platform, task).sort())
    .toEqual(photos.map(({buffer}) => buffer.toString()).sort())

test('a photo added offline is uploaded when the connection is back', async ({page, context, platform}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await context.setOffline(true)
  const taken = photo('guard.png')
  await addPhotos(page, taken)
  await expect(page.getByText('There was an error uploading a photo.')).toBeVisible()
  await expect(page.getByRole('button', {name: '1 not uploaded'})).toBeVisible()

  await context.setOffline(false)
  platform.fail('GET /work-orders/:id', {delayMs: 2000, times: 2})
  await expectPhotos(platform, guard, taken)
  await expect(page.getByRole('button', {name: '1 uploaded'})).toBeVisible()
  await expect(page.getByRole('button', {name: 'Photos (1)'})).toBeVisible()
  await expect(page.getByRole('button', {name: '1 uploaded'})).toHaveCount(0)
})

test('a failed task does not ask for a second photo while the first one waits offline', async ({
  page,
  context,
  platform,
}) => {
  seedTasks(platform)
  await openTask(page, 'Guard')
  await context.setOffline(true)
  await page.getByRole('radio', {name: 'Fail'}).click()
  await expect(page.getByText('Photo Required')).toBeVisible()
  await addPhotos(page, photo('guard.png'))
  await expect(page.getByRole('button', {name: '1 not uploaded'})).toBeVisible()
  await expect(page.getByText('Photo Required')).toHaveCount(0)
})

test('a photo added offline is uploaded after a restart of the app, and only once', async ({
  page,
  context,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await context.setOffline(true)
  const taken = photo('guard.png')
  await addPhotos(page, taken)
  await expect(page.getByRole('button', {name: '1 not uploaded'})).toBeVisible()
  await page.close()

  await context.setOffline(false)
  const restarted = await context.newPage()
  await openApp(restarted, platform)
  await signIn(restarted)
  await expect(restarted.getByText('You have 1 photos uploading.')).toBeVisible()
  await expectPhotos(platform, guard, taken)

  await restarted.reload()
  await restarted.getByTestId('drawer-header-left-icon').click()
  await restarted.getByTestId('work-order-uploads-label').click()
  await expect(restarted.getByText('There are no images being uploaded.')).toBeVisible()
  expect(guard.photos).toHaveLength(1)
})

for (const [moment, route, fault] of [
  ['while the file is uploading', 'PUT /uploads/*', {delayMs: 60_000}],
  ['right after the file was uploaded', 'POST /work-order-state-items/:id/photos', {delayMs: 60_000}],
  ['before the last answer has arrived', 'POST /work-order-state-items/:id/photos', {stall: true}],
] as const)
  test(`a photo is stored once if the app restarts ${moment}`, async ({page, platform}) => {
    const {guard} = seedTasks(platform)
    await openTask(page, 'Guard')
    platform.fail(route, fault)
    const taken = photo('guard.png')
    await addPhotos(page, taken)
    await expect.poll(() => platform.requestsTo(route)).toHaveLength(1)
    await page.waitForTimeout(200) // until the server has stored the photo; its answer has not arrived yet
    await page.reload()

    await expect(page.getByText('You have 1 photos uploading.')).toBeVisible()
    await expectPhotos(platform, guard, taken)
    await page.reload()
    await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
    await page.waitForLoadState('networkidle')
    await expect(page.getByText('photos uploading.')).toHaveCount(0)
    expect(contentsOf(platform, guard)).toHaveLength(1)
  })

test('a lost answer creates no second photo, and a refused photo does not block the others', async ({
  page,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  platform.fail('POST /work-order-state-items/:id/photos', {drop: 'answer'})
  platform.fail('PUT /uploads/*-b.png', {status: 403})
  const photos = ['a.png', 'b.png', 'c.png'].map(name => photo(name))
  await addPhotos(page, ...photos)
  await expectPhotos(platform, guard, photos[0], photos[2])
  await expect(page.getByRole('button', {name: 'Photos (2)'})).toBeVisible()

  await page.getByRole('button', {name: '1 not uploaded'}).click()
  const shown = page.getByTestId('work-order-upload-list-items').locator('img')
  const addresses = async () =>
    Promise.all(
      (await shown.all()).map(async image => (await image.getAttribute('src'))?.split(/[:-]/).at(-1)),
    )
  // The uploaded photos are shown from the server, because the app has deleted its copies on the phone.
  await expect.poll(async () => (await addresses()).slice(1).sort()).toEqual(['a.png', 'c.png'])
  await page.getByRole('button', {name: 'Retry'}).click()
  await expect(page.getByText('There are no images being uploaded to this task.')).toBeVisible()
  await expectPhotos(platform, guard, ...photos)
})

test('a refused photo shows the reason, and is not sent after "Clear Uploads", even with full storage', async ({
  page,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  const refusal = {status: 409, body: {message: 'This list is closed.'}}
  platform.fail('POST /work-order-state-items/:id/photos', refusal)
  await addPhotos(page, photo('guard.png'))
  await page.getByTestId('global-snackbar').getByText('There was an error').waitFor()
  await page.getByTestId('global-snackbar').getByRole('button', {name: 'View'}).click()
  await expect(page.getByText('This list is closed.')).toBeVisible()

  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  await page.getByRole('button', {name: 'Clear Uploads'}).click()
  await page.getByRole('button', {name: 'Clear', exact: true}).click()
  await expect(page.getByText('There are no images being uploaded.')).toBeVisible()
  await page.reload()
  await page.getByText('There was an error uploading a photo.').waitFor()
  await page.getByRole('button', {name: 'View', exact: true}).click()
  await expect(page.getByText('This photo is not on this device any more.')).toBeVisible()
  expect(guard.photos).toEqual([])
})

test('photos with the same file name are added to the right tasks', async ({page, platform}) => {
  const {guard, cleaned} = seedTasks(platform)
  await openTask(page, 'Guard')
  platform.fail('PUT /uploads/*', {delayMs: 1000, times: 2})
  const [ofGuard, ofCleaned] = [photo('IMG_0001.png', 'one'), photo('IMG_0001.png', 'two')]
  await addPhotos(page, ofGuard)
  await page.getByRole('radio', {name: 'Pass'}).click()
  await expectTask(page, 'Cleaned')
  await dialog(page).getByRole('button', {name: 'Add photo'}).last().click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Select from library'}).click()
  await (await chooser).setFiles([ofCleaned])

  await expectPhotos(platform, guard, ofGuard)
  await expectPhotos(platform, cleaned, ofCleaned)
})

test('a photo upload continues after sign-out, hidden from the next user', async ({page, platform}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  platform.fail('PUT /uploads/*', {delayMs: 8000})
  const arrived = page.waitForResponse(response => response.request().method() === 'PUT')
  const taken = photo('guard.png')
  await addPhotos(page, taken)
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  await page.getByTestId('home-button-pressable').click()
  await signOut(page)

  await signIn(page, 'Dana Whitfield')
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByTestId('work-order-uploads-label').click()
  await expect(page.getByText('There are no images being uploaded.')).toBeVisible()
  await arrived
  await expectPhotos(platform, guard, taken)
  expect(guard.photos[0].user?.user_id).toBe(101)

  await page.getByRole('button', {name: 'Close', exact: true}).click()
  await page.getByTestId('logout-label').click()
  await signIn(page)
  await page.waitForLoadState('networkidle')
  expect(guard.photos).toHaveLength(1)
})

/** Takes a photo on a phone whose storage is full. `press` opens the camera. */
async function takeWithoutRoom(page: Page, press: () => Promise<void>) {
  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  const chooser = page.waitForEvent('filechooser')
  await press()
  await (await chooser).setFiles([photo('guard.png')])
}

async function saveImage(page: Page) {
  const saved = page.waitForEvent('download')
  await page.getByRole('button', {name: 'Save Image'}).click()
  expect((await saved).suggestedFilename()).toBe('guard.png')
}

test('"Save Image" saves a task photo if the storage of the device is full', async ({page, platform}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await dialog(page).getByRole('button', {name: 'Add photo'}).first().click()
  await takeWithoutRoom(page, () => page.getByRole('button', {name: 'Take photo'}).click())
  await expect(page.getByText('Too many images are uploading. Try again later.')).toBeVisible()
  await saveImage(page)
  expect(guard.photos).toEqual([])
})

test('"Save Image" saves a work order photo if the storage is full, and the photo is still uploaded', async ({
  page,
  context,
  platform,
}) => {
  const {workOrder} = seedTasks(platform)
  workOrder.work_order_files = []
  await openTask(page, 'Guard')
  await page.getByRole('button', {name: 'CLOSE', exact: true}).click()
  await context.setOffline(true)
  await takeWithoutRoom(page, () => page.getByRole('button', {name: 'Camera', exact: true}).click())
  await expect(page.getByRole('alertdialog')).toContainText('Leave Ambrel open until they are uploaded')
  await saveImage(page)
  await context.setOffline(false)
  await expect.poll(() => workOrder.work_order_files).toHaveLength(1)
})

test('a task photo stays if its deletion is refused, and disappears if only the answer gets lost', async ({
  page,
  platform,
}) => {
  const {guard} = seedTasks(platform)
  await openTask(page, 'Guard')
  await addPhotos(page, photo('a.png'), photo('b.png'))
  await page.getByRole('button', {name: 'Photos (2)'}).click()

  const remove = async () => {
    await page.getByRole('button', {name: 'Delete photo 1'}).click()
    await page.getByRole('button', {name: 'Delete', exact: true}).click()
  }
  platform.fail('DELETE /work-order-task-photos/:id', {status: 409, body: {message: 'It is on an invoice.'}})
  await remove()
  await expect(page.getByRole('alertdialog')).toContainText('It is on an invoice.')
  await page.getByRole('button', {name: 'OK'}).click()
  platform.fail('DELETE /work-order-task-photos/:id', {drop: 'answer'})
  const place = await page.getByRole('button', {name: 'Delete photo 2'}).boundingBox()
  await remove()
  await expect(page.getByRole('button', {name: 'Delete photo 2'})).toHaveCount(0)
  expect(await page.getByRole('button', {name: 'Delete photo 1'}).boundingBox()).toEqual(place)
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
  expect(guard.photos).toHaveLength(1)

  platform.fail('GET /work-orders/:id', {status: 500})
  await remove()
  await expect(page.getByRole('button', {name: 'Delete photo 1'})).toHaveCount(0)
  await expectSilentReload(page, platform)
  expect(guard.photos).toEqual([])
  await page.getByRole('button', {name: 'Done'}).click()
  await expect(page.getByRole('button', {name: 'Photos (1)'})).toHaveCount(0)
})
