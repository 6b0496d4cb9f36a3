import type {Page} from '@playwright/test'

import type {Rental} from '@/api-types/rentals'

import type {LocalPlatform} from '../local-platform/server'
import {expect, PICTURE, pressNotification, signIn, test} from './fixtures'

const [SCHEDULED, ON_RENT, OFF_RENT, CANCELLED] = [4, 5, 6, 8]
const [STANDARD, QUICK] = [1, 2]

const findRental = ({data}: LocalPlatform, type: number, status: number) =>
  [...data.rentals.values()].find(
    ({rental_type_id, rental_status_id, equipment}) =>
      rental_type_id === type && rental_status_id === status && equipment,
  )!

const open = (page: Page, {rental_id}: Pick<Rental, 'rental_id'>) =>
  pressNotification(page, {action: 'view-rental', rental_id})

const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true})
const row = (page: Page, {rental_id}: Rental) => page.getByTestId(`rental-row-${rental_id}`)
const message = (page: Page) => page.getByRole('alert')

async function choosePhotos(page: Page, names: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await button(page, 'Choose photos').click()
  // The files need different sizes: the app treats photos with equal names, sizes and times as the same photo.
  const bufferOf = (index: number) => Buffer.concat([PICTURE, Buffer.alloc(index)])
  await (
    await chooser
  ).setFiles(names.map((name, index) => ({name, mimeType: 'image/png', buffer: bufferOf(index)})))
  await expect(page.getByRole('button', {name: /^Remove photo/})).toHaveCount(names.length)
}

test('a quick rental starts and ends with an inspection, even after errors', async ({page, platform}) => {
  const rental = findRental(platform, QUICK, SCHEDULED)
  const meters = platform.data.statuses.get(rental.equipment_id!)!
  Object.assign(meters, {hours: 812.5, fuel_level: 29})
  const [dropOff, pickUp] = [rental.drop_off_delivery!, rental.return_delivery!]
  await signIn(page, 'Luis Ortega')
  await open(page, rental)
  await button(page, 'Start Rental').click()
  await expect(page.getByText('812.50')).toBeVisible()
  const start = button(page, 'Complete Inspection and Start Rental')
  await start.click()
  await expect(message(page)).toHaveText('Please add at least 1 photo.')
  await choosePhotos(page, ['left.png', 'left.png'])
  await page.getByRole('switch', {name: 'Damage Noted'}).click()
  await page.getByLabel('Damage', {exact: true}).fill('Mirror cracked')

  // The rental has not started yet. The form can be closed and opened again. The app asks before the user leaves it.
  platform.fail('PATCH /velloqs/:id/rental-status', {
    status: 409,
    body: {message: 'The machine is in the shop.'},
  })
  await start.click()
  await expect(message(page)).toHaveText('The machine is in the shop.')
  await button(page, 'Close').click()
  await button(page, 'Back').click()
  await button(page, 'Keep Editing').click()
  await button(page, 'Start Rental').click()

  // The rental starts, although the answer gets lost. After that, each new try continues at the step that has failed.
  platform.fail('PATCH /velloqs/:id/rental-status', {drop: 'answer'})
  platform.fail('PUT /uploads/*', {status: 500})
  await start.click()
  await expect(message(page)).toContainText('Your equipment is on rent and ready to use; however')
  const complete = button(page, 'Complete Inspection')
  platform.fail('POST /deliveries/:id/delivery-inspections', {status: 500})
  await complete.click()
  await expect(message(page)).toHaveText('There was a problem submitting the inspection.')
  await expect(page.getByLabel('Damage', {exact: true})).toHaveValue('Mirror cracked')
  expect(dropOff.delivery_details).toBeNull()
  platform.fail('POST /deliveries/:id/delivery-inspections', {drop: 'answer'})
  await complete.click()

  // The form that ends the rental doesn't open automatically.
  await expect(button(page, 'End Rental')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(rental.rental_status_id).toBe(ON_RENT)
  expect(dropOff.delivery_details).toMatchObject({hours_reading: 812.5, damage_description: 'Mirror cracked'})
  expect(dropOff.delivery_photos).toHaveLength(2)
  expect(platform.requestsTo('PATCH /velloqs/:id/rental-status')).toHaveLength(2)
  expect(platform.requestsTo('POST /deliveries/:id/delivery-inspections')).toHaveLength(2)
  expect(platform.requestsTo('PUT /uploads/*')).toHaveLength(3)

  meters.hours = 820 // The machine has worked while this screen was open.
  await button(page, 'End Rental').click()
  await expect(page.getByText('820.00')).toBeVisible()
  await choosePhotos(page, ['right.png'])
  platform.fail('GET /rentals/:id', {status: 503, times: 3})
  await button(page, 'Complete Inspection and End Rental').click()
  await expect(page.getByText('The rental could not be refreshed.')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(button(page, 'End Rental')).toHaveCount(0)
  expect(rental.rental_status_id).toBe(OFF_RENT)
  expect(pickUp.delivery_details).toMatchObject({hours_reading: 820})
  expect(pickUp.delivery_photos).toHaveLength(1)
  expect(platform.requestsTo('POST /deliveries/:id/delivery-inspections')).toHaveLength(3)

  // The rental is loaded again when the connection is back.
  await page.context().setOffline(true)
  await expect(page.getByText('No internet connection')).toBeVisible()
  await page.context().setOffline(false)
  await button(page, 'View Condition Inspections').click()
  await expect(page.getByText('29%')).toHaveCount(2)
  await page.getByRole('button', {name: 'Show photo 2'}).click()
  await expect(page.getByRole('img', {name: 'Photo 2 of 2'})).toBeVisible()
})

test('a quick rental cannot start after its end date, and shows new meter readings', async ({
  page,
  platform,
}) => {
  const rental = findRental(platform, QUICK, SCHEDULED)
  rental.end_date = new Date(Date.now() + 600_000).toISOString()
  const meters = platform.data.statuses.get(rental.equipment_id!)!
  Object.assign(meters, {hours: 0, fuel_level: 80})
  await signIn(page, 'Luis Ortega')
  await page.clock.install()
  await open(page, rental)
  const start = button(page, 'Start Rental')
  await start.click()
  await expect(page.getByText('0.00')).toBeVisible()
  await button(page, 'Close').click()

  // The phone loses its connection and gets it back. Meanwhile, the machine has worked.
  meters.hours = 3.5
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  await start.click()
  await expect(page.getByText('3.50')).toBeVisible()
  await button(page, 'Close').click()

  await page.clock.fastForward(660_000)
  await expect(start).toBeDisabled()
  await expect(page.getByText('Rental cannot be on-rented after end date has passed.')).toBeVisible()
})

test('a missed initial inspection can be added to a running rental', async ({page, platform}) => {
  const rental = findRental(platform, QUICK, ON_RENT)
  Object.assign(rental.drop_off_delivery!, {delivery_details: null, delivery_photos: []})
  await signIn(page, 'Luis Ortega')
  await open(page, rental)
  await button(page, 'Perform Condition Inspections').click()
  await button(page, 'Perform Initial Inspection').click()
  await choosePhotos(page, ['front.png'])
  platform.fail('GET /uploads', {drop: 'request', times: 'all'})
  await button(page, 'Complete Inspection').click()
  await expect(message(page)).toHaveText('We were not able to submit your photos. Please try again later')
  platform.heal()
  platform.fail('GET /uploads', {delayMs: 4000})
  // Without a second try, the app would go on offering the inspection that was just recorded.
  platform.fail('GET /rentals/:id', {drop: 'answer'})
  await button(page, 'Complete Inspection').click()
  for (const name of ['Rental #', 'Condition Inspections'])
    await page.getByRole('dialog', {name}).getByRole('button', {name: 'Close'}).click()
  await button(page, 'Back').click()
  const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
  await question.getByText('Keep Waiting').click()
  await page.getByRole('button', {name: /Condition Inspections$/}).click()
  await expect(page.getByRole('heading', {name: /^Initial Dropoff of Asset/})).toBeVisible()
  await expect(button(page, 'Perform Initial Inspection')).toHaveCount(0)
  expect(platform.requestsTo('PATCH /velloqs/:id/rental-status')).toEqual([])
})

test('the final inspection stays open when the initial one is saved', async ({page, platform}) => {
  const rental = findRental(platform, QUICK, ON_RENT)
  rental.rental_status_id = OFF_RENT
  Object.assign(rental.drop_off_delivery!, {delivery_details: null, delivery_photos: []})
  await signIn(page, 'Luis Ortega')
  await open(page, rental)
  await button(page, 'Perform Condition Inspections').click()
  await button(page, 'Perform Initial Inspection').click()
  await choosePhotos(page, ['front.png'])
  platform.fail('GET /uploads', {delayMs: 1500})
  await button(page, 'Complete Inspection').click()
  const form = page.getByRole('dialog', {name: 'Rental #'})
  await form.getByRole('button', {name: 'Close'}).click()
  await button(page, 'Perform Final Inspection').click()
  await expect.poll(() => rental.drop_off_delivery!.delivery_details).not.toBeNull()
  await expect(button(page, 'Complete Inspection')).toBeEnabled()
  await page.waitForTimeout(500) // a form that closes slides out first
  await expect(form).toBeVisible()
})

test('the rental list updates after a rental is changed, cancelled or ended @tablet', async ({
  page,
  platform,
}) => {
  const quick = [...platform.data.rentals.values()].filter(
    one => one.rental_type_id === QUICK && one.rental_status_id === SCHEDULED,
  )
  const reserved = quick.find(({equipment_id}) => quick.filter(one => one.equipment_id === equipment_id)[2])!
  const running = findRental(platform, STANDARD, ON_RENT)
  await signIn(page, 'Luis Ortega')
  platform.fail('GET /companies/:id/rentals', {status: 500})
  await page.getByTestId('dashboard-tile-rentals').click()
  await button(page, 'Try again').click()
  await row(page, reserved).click()

  await button(page, 'Modify Rental Dates').click()
  await expect(page.getByRole('dialog').getByText(quick.at(-1)!.order!.user!.company!.name)).toBeVisible()
  const before = reserved.end_date
  const endOn = async (day: string) => {
    await page.getByRole('button', {name: /^End Date/}).click()
    await page.getByRole('textbox', {name: 'Select date'}).fill(day)
    await button(page, 'OK').click()
    await button(page, 'OK').click()
    await button(page, 'Save').click()
  }
  const dayAfter = (date: string | null, days: number) =>
    new Date(Date.parse(date!) + days * 86_400_000).toISOString().slice(0, 10)
  await endOn(dayAfter(before, 20))
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/Somebody else has reserved/)
  expect(reserved.end_date).toBe(before)
  platform.fail('PATCH /velloqs/:id', {drop: 'answer'})
  await endOn(dayAfter(before, 1))
  await expect(message(page)).toHaveText(`Rental ${reserved.rental_id} was successfully updated.`)

  await button(page, 'Modify Rental Dates').click()
  reserved.end_date = new Date(Date.parse(before!) + 3 * 86_400_000).toISOString() // by a colleague
  await endOn(dayAfter(before, 2))
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/^Somebody has changed this/)
  await button(page, 'Save').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(reserved.end_date).toContain(dayAfter(before, 2))

  await button(page, 'Cancel Rental').click()
  platform.fail('PATCH /companies/:id/rentals/:id', {status: 503})
  const confirm = page.getByRole('dialog').getByRole('button', {name: 'Cancel Rental'})
  await confirm.click()
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText(/could not be saved/)
  await confirm.click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(reserved.rental_status_id).toBe(CANCELLED)
  await button(page, 'Back').click()
  await expect(row(page, reserved)).toHaveCount(0)

  await page.getByRole('tab', {name: 'On Rent'}).click()
  await row(page, running).click()
  await button(page, 'Off Rent').click()
  platform.fail('PATCH /companies/:id/rentals/:id', {drop: 'answer'})
  await button(page, 'Confirm Off Rent').click()
  await expect(message(page)).toHaveText(`Rental ${running.rental_id} was successfully off-rented.`)
  await expect(button(page, 'Off Rent')).toHaveCount(0)
  await button(page, 'Back').click()
  await expect(row(page, running)).toHaveCount(0)
  await page.getByRole('tab', {name: 'Pickup'}).click()
  await expect(row(page, running)).toBeVisible()

  // If the historical rentals could not be loaded, the app tries again when the user returns to this tab.
  platform.fail('GET /companies/:id/rentals', {drop: 'request', times: 'all'})
  await page.getByRole('tab', {name: 'Historical'}).click()
  await expect(page.getByText('The rentals could not be refreshed.')).toBeVisible()
  platform.heal()
  await page.getByRole('tab', {name: 'Pickup'}).click()
  await page.getByRole('tab', {name: 'Historical'}).click()
  await expect(page.getByTestId(/^rental-row/).nth(3)).toBeVisible()
})

test('a notification about a missing rental shows an error', async ({page, platform}) => {
  await signIn(page)
  await open(page, {rental_id: 99})
  await expect(page.getByText('Rental not found.')).toBeVisible()
  await button(page, 'Back').click()
  await expect(page.getByTestId('dashboard-tile-rentals')).toBeVisible()

  const rental = findRental(platform, STANDARD, ON_RENT)
  platform.fail('GET /rentals/:id', {drop: 'request', times: 'all'})
  await open(page, rental)
  await expect(page.getByText('The rental could not be loaded.')).toBeVisible()
  platform.heal()
  await button(page, 'Try again').click()
  await expect(button(page, 'Off Rent')).toBeVisible()
})

test('a rental links to its agreement and asset, and the asset links back', async ({page, platform}) => {
  await signIn(page, 'Luis Ortega')
  await open(page, findRental(platform, QUICK, SCHEDULED))
  await button(page, 'View Rental Agreement').click()
  await expect(message(page)).toHaveText('There is no rental agreement yet.')
  await button(page, 'Back').click()

  const running = findRental(platform, STANDARD, ON_RENT)
  await open(page, running)
  const popup = page.waitForEvent('popup')
  await button(page, 'View Rental Agreement').click()
  await expect((await popup).getByText(`Rental agreement R${running.order_id}`)).toBeVisible()

  const {custom_name} = running.equipment!
  await page.getByRole('button', {name: custom_name}).click()
  await expect(page.getByRole('heading', {name: `Asset ${custom_name}`})).toBeVisible()
  await button(page, 'Rental Details').click()
  await expect(button(page, 'Off Rent')).toBeVisible()
  await button(page, 'Back').last().click()
  await expect(page.getByRole('heading', {name: `Asset ${custom_name}`})).toBeVisible()

  running.rental_status_id = OFF_RENT // a colleague has ended it
  await button(page, 'Back').last().click()
  await page.getByRole('heading', {name: `Rental #${running.rental_id}`}).waitFor()
  await expect(button(page, 'Off Rent')).toHaveCount(0)
})
