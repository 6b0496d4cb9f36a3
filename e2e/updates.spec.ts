import type {Page} from '@playwright/test'

import {workOrderParts} from '../local-platform/seed/workOrderRecords'
import type {LocalPlatform} from '../local-platform/server'
import {expect, expectSilentReload, findOpen, PICTURE, pressTwice, row, signIn, test} from './fixtures'

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString()

/** Creates the work order "Pump whines" for Marcus with an empty log. Returns functions that add to the log. */
function seedLog(platform: LocalPlatform) {
  const {data} = platform
  const make = workOrderParts(data.newId)
  const [marcus, grace] = [data.users.get(101)!, data.users.get(102)!]
  const workOrder = findOpen(platform)
  Object.assign(workOrder, {
    description: 'Pump whines',
    notes: [],
    images: [],
    work_order_files: [],
    parent_work_order_id: null,
    work_order_task_list_items: [],
  })
  const addFile = (url: string, mime_type: string, creator = marcus, minutes = 10) =>
    workOrder.work_order_files.push(
      make.file({url, mime_type, original_filename: 'Estimate', size_bytes: 9}, creator, minutesAgo(minutes)),
    )
  const addPhotos = (...names: string[]) => names.forEach(name => addFile(`${name}.svg`, 'image/svg'))
  const addNote = (text: string, creator = marcus, minutes = 5) =>
    workOrder.notes.push(make.note(text, creator, minutesAgo(minutes)))
  return {workOrder, make, marcus, grace, addFile, addPhotos, addNote}
}

async function openLog(page: Page) {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Pump whines').click()
  await page.getByText('Add Update').waitFor()
}

const note = (page: Page) => page.getByRole('textbox', {name: 'Note'})
const update = (page: Page, text: string) => page.getByTestId(/^update-row/).filter({hasText: text})

/** Presses and holds the text, like a long press with a finger. */
const hold = async (page: Page, text: string) => page.getByText(text).click({delay: 700})

test('a note can be added, changed and deleted, and keeps its text after an error @tablet', async ({
  page,
  platform,
}) => {
  const {workOrder, grace, addNote} = seedLog(platform)
  addNote('Moved to bay 4.', grace)
  await openLog(page)
  await hold(page, 'Moved to bay 4.')
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.getByText('Add Update').click()
  const submit = page.getByRole('button', {name: 'Submit'})
  await note(page).fill('  ')
  await expect(submit).toBeDisabled()
  await note(page).fill(' Seal is gone ')
  platform.fail('POST /work-orders/:id/notes', {
    status: 409,
    body: {message: 'The branch is counting stock.'},
  })
  await submit.click()
  await expect(page.getByText('The note could not be saved. The branch is counting stock.')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveText('The branch is counting stock.')
  await expect(note(page)).toHaveValue(' Seal is gone ')
  platform.fail('GET /work-orders/:id', {status: 500})
  await pressTwice(submit)
  await expect(update(page, 'Seal is gone')).toContainText('Entered by Marcus Oyelaran')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // The note is saved, although the log could not be reloaded.
  await expectSilentReload(page, platform)

  await hold(page, 'Seal is gone')
  const save = page.getByRole('button', {name: 'Update', exact: true})
  await expect(save).toBeDisabled()
  await note(page).fill('Seal and bearing are gone')
  platform.fail('PATCH /work-orders/:id/notes/:noteId', {status: 500})
  await save.click()
  await expect(page.getByRole('dialog')).toContainText('The note could not be changed.')
  await page.keyboard.press('Escape')
  await page.getByRole('button', {name: 'Keep Editing'}).click()
  await pressTwice(save)
  await expect(update(page, 'Seal and bearing are gone')).toBeVisible()
  expect(platform.requestsTo('POST /work-orders/:id/notes')).toHaveLength(2)
  expect(platform.requestsTo('PATCH /work-orders/:id/notes/:noteId')).toHaveLength(2)

  await page.getByRole('button', {name: 'Edit note'}).click()
  await page.getByRole('button', {name: 'Delete Note'}).click()
  await page.getByRole('button', {name: 'Cancel'}).click()
  await page.getByRole('button', {name: 'Delete Note'}).click()
  await page.getByRole('button', {name: 'Confirm'}).click()
  await expect(update(page, 'Seal')).toHaveCount(0)
  expect(workOrder.notes.map(one => one.note)).toEqual(['Moved to bay 4.'])
})

test('a note cannot be edited while it is being saved, and an error appears even if the user has left', async ({
  page,
  platform,
}) => {
  const {workOrder} = seedLog(platform)
  await openLog(page)
  await page.getByText('Add Update').click()
  await note(page).fill('Seal is gone')
  platform.fail('POST /work-orders/:id/notes', {status: 500, delayMs: 1500})
  await page.getByRole('button', {name: 'Submit'}).dispatchEvent('click') // as on phones, the field keeps the focus
  await expect(note(page)).not.toBeFocused()
  await page.getByRole('dialog').getByRole('button', {name: 'Close'}).click()
  await page.getByRole('button', {name: 'Leave'}).click()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(page.getByRole('alert')).toHaveText(
    `WO-${workOrder.id}: The note could not be saved. Please try again.`,
  )
})

test('a retry after a lost answer does not add a note twice', async ({page, platform}) => {
  const {workOrder} = seedLog(platform)
  await openLog(page)
  await page.getByText('Add Update').click()
  await note(page).fill('Seal is gone')
  platform.fail('POST /work-orders/:id/notes', {drop: 'answer'})
  platform.fail('GET /work-orders/:id', {status: 500, times: 'all'})
  await page.getByRole('button', {name: 'Submit'}).click()
  await expect(page.getByRole('dialog')).toContainText('The note could not be saved.')

  platform.heal()
  await note(page).fill('Seal is gone, bearing too')
  await page.getByRole('button', {name: 'Submit'}).click()
  await expect(update(page, 'Seal is gone, bearing too')).toBeVisible()
  await expect(page.getByTestId('toast')).toHaveCount(0)
  expect(workOrder.notes.map(one => one.note)).toEqual(['Seal is gone, bearing too'])
  expect(platform.requestsTo('POST /work-orders/:id/notes')).toHaveLength(1)
})

test('editing a note shows if it was changed on another device', async ({page, platform}) => {
  const {workOrder, addNote} = seedLog(platform)
  addNote('Seal is gone')
  await openLog(page)
  await update(page, 'Seal is gone').waitFor()
  workOrder.notes[0].note = 'Seal is replaced'
  platform.fail('GET /work-orders/:id', {delayMs: 1000})
  await page.getByRole('button', {name: 'Edit note'}).click()
  await note(page).fill('Seal is')
  await expect(page.getByText('Changed on another device:')).toBeVisible()
  await expect(page.getByRole('dialog').getByText('Seal is replaced')).toBeVisible()

  await note(page).fill('Seal is gone')
  await page.getByRole('button', {name: 'Update', exact: true}).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(workOrder.notes[0].note).toBe('Seal is gone')
})

test('photos can be swiped, and deleted only by the user who added them', async ({page, platform}) => {
  const {workOrder, grace, make, marcus, addFile, addPhotos} = seedLog(platform)
  addPhotos('excavator-ff9900', 'pickup-0099ff')
  workOrder.images.push(make.image(`${platform.url}/uploads/roller-00aa00.svg`, marcus, minutesAgo(9)))
  addFile('boom-lift-ff0000.svg', 'image/svg', grace, 60)
  await openLog(page)

  const photo = (position: string) => page.getByRole('button', {name: `Photo ${position}`, exact: true})
  await photo('2 of 3').click()
  const viewer = page.getByRole('dialog', {name: 'Photos'})
  await expect(viewer.getByText('2 / 3')).toBeVisible()
  await page.keyboard.press('ArrowRight')
  await expect(viewer.getByText('3 / 3')).toBeVisible()
  await expect(viewer.getByRole('button', {name: 'Next photo'})).toHaveCount(0)

  // A swipe to the side shows another photo, and a swipe down closes the viewer.
  const drag = async (x: number, y: number) => {
    await page.mouse.move(80, 422)
    await page.mouse.down()
    await page.mouse.move(80 + x, 422 + y, {steps: 10})
    await page.mouse.up()
  }
  await drag(250, 0)
  await expect(viewer.getByText('2 / 3')).toBeVisible()
  await drag(0, 100)
  await expect(viewer.getByText('2 / 3')).toBeVisible()
  await drag(0, 200)
  await expect(viewer).toHaveCount(0)

  // Deletes a photo of the older kind, and then one of the newer kind. The answer to the second deletion gets lost.
  await photo('1 of 3').click({delay: 700})
  await page.getByRole('button', {name: 'Delete', exact: true}).click()
  await photo('2 of 2').waitFor()
  platform.fail('DELETE /work-order-files/:id', {drop: 'answer'})
  await photo('2 of 2').click()
  await viewer.getByRole('button', {name: 'Delete'}).click()
  await page.getByRole('dialog', {name: 'Photo', exact: true}).getByRole('button', {name: 'Delete'}).click()
  await expect(viewer.getByText('1 / 1')).toBeVisible()
  await expect(page.getByRole('alert')).toHaveCount(0)
  await page.keyboard.press('Escape')
  expect([workOrder.images.length, workOrder.work_order_files.length]).toEqual([0, 2])

  // Another user's photo has no menu, so a long press only opens it.
  await photo('1 of 1').last().click({delay: 700})
  await expect(viewer.getByText('1 / 1')).toBeVisible()
  await expect(page.getByRole('button', {name: 'Delete'})).toHaveCount(0)
})

test('a PDF file opens, and notes of the parent inspection can be edited', async ({page, platform}) => {
  const {workOrder, make, marcus, addFile} = seedLog(platform)
  addFile('work_order_files/12.PDF', 'application/pdf')
  const parent = [...platform.data.workOrders.values()].find(
    one => one.work_order_type_id === 2 && one.branch_id === 1,
  )!
  Object.assign(parent, {images: [], work_order_files: [], notes: [make.note('Hose rubs', marcus)]})
  workOrder.parent_work_order_id = parent.id
  await openLog(page)

  const opened = page.waitForEvent('popup')
  await page.getByRole('link', {name: 'Estimate PDF FILE'}).click()
  await expect((await opened).getByRole('heading')).toHaveText('12.PDF')

  await page.getByText(/^Show \d+ More Updates$/).click()
  await expect(page.getByText(`Updates From INSP-${parent.id}`)).toBeVisible()
  await hold(page, 'Hose rubs')
  await note(page).fill('Hose rubs at the clamp')
  await page.getByRole('button', {name: 'Update', exact: true}).click()
  await expect(update(page, 'Hose rubs at the clamp')).toBeVisible()
  expect(parent.notes[0].note).toBe('Hose rubs at the clamp')
})

test('a list of 200 updates scrolls to its end, but renders only a part', async ({page, platform}) => {
  const {addNote} = seedLog(platform)
  for (let count = 0; count < 200; count++) addNote(`Round ${count}.`, undefined, count)
  await openLog(page)
  await page.getByText(/^Show \d+ More Updates$/).click()
  await update(page, 'Round 9.').click()
  for (const last of ['Round 60.', 'Round 130.', 'Round 199.']) {
    await expect(async () => {
      await page.mouse.wheel(0, 700)
      await expect(update(page, last)).toBeInViewport({timeout: 50})
    }).toPass({intervals: [50]})
    expect(await update(page, 'Round').count()).toBeLessThan(60)
  }
  await page.getByText(/^Hide \d+ Updates$/).click()
  await expect(update(page, 'Round')).toHaveCount(3)
})

const picture = (name: string, end: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.concat([PICTURE, Buffer.from(end)]),
})

/** Chooses photos to upload. Returns the dialog that shows the progress of the uploads. */
async function addPictures(page: Page, ...pictures: ReturnType<typeof picture>[]) {
  const fileChooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Photos', exact: true}).click()
  await (await fileChooser).setFiles(pictures)
  return page.getByRole('dialog', {name: 'Photo uploads'})
}

test('work order photos are still uploaded after their user has signed out', async ({page, platform}) => {
  const {workOrder, marcus} = seedLog(platform)
  await openLog(page)
  platform.fail('PUT /uploads/:file', {delayMs: 8000})
  const list = await addPictures(page, picture('IMG_1.png', 'a'))
  await list.getByRole('button', {name: 'Cancel'}).click()
  await page.getByTestId('home-button-pressable').click()
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByTestId('logout-label').click()
  await signIn(page, 'Dana Whitfield')
  await expect.poll(() => workOrder.work_order_files).toMatchObject([{creator: {user_id: marcus.user_id}}])
})

test('each photo is stored once, even after a refused upload or a lost answer', async ({page, platform}) => {
  const {workOrder} = seedLog(platform)
  await openLog(page)
  platform.fail('PUT /uploads/:file', {status: 403})
  platform.fail('POST /work-orders/:id/file', {drop: 'answer'})
  const pictures = [picture('IMG_1.png', 'a'), picture('IMG_1.png', 'b'), picture("Bob's #2!.png", 'c')]
  const list = await addPictures(page, ...pictures)
  await expect(list.getByText('There was an Error!')).toBeVisible()
  await expect(list.getByRole('img', {name: 'Uploaded'})).toHaveCount(2)
  await list.getByRole('button', {name: 'Cancel'}).click()
  await expect(update(page, 'Uploaded by Marcus')).toHaveCount(1)
  expect(workOrder.work_order_files).toHaveLength(2)

  // When the user returns to the work order, it shows the photo that still has to be uploaded.
  await page.getByRole('button', {name: 'Back'}).click()
  await row(page, 'Pump whines').click()
  await page.getByRole('button', {name: '1 of your photos could not be uploaded.'}).click()
  await list.getByRole('button', {name: 'Try Again'}).click()
  await expect(list).toHaveCount(0)
  await expect(page.getByRole('button', {name: 'Photo 3 of 3'})).toBeVisible()

  const stored = workOrder.work_order_files.map(({url}) => platform.data.uploads.get(url.split('/').at(-1)!))
  const contents = stored.map(upload => upload!.content.toString('latin1'))
  expect(contents.sort()).toEqual(pictures.map(({buffer}) => buffer.toString('latin1')))
})
