import type {Page} from '@playwright/test'

import type {LocalPlatform} from '../local-platform/server'
import {lookAtBarcode} from './barcodeVideo'
import {expect, PICTURE, signIn, test} from './fixtures'

const CORVANE = 1854

/** The VIN of a Ford whose model is not in the catalogue. */
const VIN = '1FDNF6AYXKDF04512'

test.use({launchOptions: lookAtBarcode(VIN)})

const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', {name, exact: true})
const press = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).click()
const field = (page: Page, name: string) => page.getByRole('textbox', {name, exact: true})
const shown = (page: Page, line: string) => page.getByTestId(`${line}-value`)
const creations = (platform: LocalPlatform) =>
  platform.requestsTo('POST /users/:id/assets').map(({body}) => body)

const called = ({data}: LocalPlatform, name: string) =>
  [...data.assets.values()].filter(({custom_name}) => custom_name === name)

async function openWizard(page: Page) {
  await page.getByTestId('find-asset-modal-find-asset-button').click()
  await press(page, 'Add asset')
  await expect(heading(page, 'What are you adding?')).toBeVisible()
}

/** Chooses the type and enters the name. Ends at the review step. */
async function nameAsset(page: Page, type: string, name: string) {
  await press(page, type)
  await field(page, 'Asset name').fill(name)
  await press(page, 'Next')
  await expect(heading(page, 'Review')).toBeVisible()
}

async function begin(page: Page, type: string, name: string) {
  await openWizard(page)
  await nameAsset(page, type, name)
}

async function addPhoto(page: Page) {
  await press(page, 'Add a photo')
  const chooser = page.waitForEvent('filechooser')
  await press(page, 'Select photo')
  await (await chooser).setFiles([{name: 'truck.png', mimeType: 'image/png', buffer: PICTURE}])
}

test('a vehicle can be added by scanning its VIN, and groups that failed can be saved again @tablet', async ({
  page,
  platform,
}) => {
  const taken = [...platform.data.assets.values()].find(({company_id}) => company_id === CORVANE)!
  await signIn(page, 'Dana Whitfield')
  await openWizard(page)
  await press(page, 'Vehicle')
  await expect(heading(page, 'Give your vehicle a name')).toBeVisible()
  await field(page, 'Asset name').fill(taken.custom_name)
  await press(page, 'Next')
  await expect(page.getByText('Name is already taken.')).toBeVisible()
  await field(page, 'Asset name').fill('Tulsa 650')
  await field(page, 'Asset name').press('Enter')

  await press(page, 'Scan VIN')
  await expect(field(page, 'VIN')).toHaveValue(VIN)
  await expect(shown(page, 'asset-make')).toHaveText('Ford')
  await expect(shown(page, 'asset-model')).toHaveText('F-650')
  await expect(shown(page, 'asset-year')).toHaveText('2019')

  await addPhoto(page)

  await press(page, 'Add Details, Additional Details')
  await page.getByRole('button', {name: /^Groups/}).click()
  const groups = page.getByRole('dialog', {name: 'Choose Groups'})
  await groups.getByRole('checkbox').first().click()
  await press(page, 'Close')
  await field(page, 'Odometer').fill('12.5')
  await press(page, 'Save')

  platform.fail('PUT /assets/:id/organizations', {status: 500})
  await press(page, 'Save')
  await expect(page.getByText('Error updating asset organizations.')).toBeVisible()
  await expect(heading(page, 'Asset Added')).toBeVisible()
  await expect(page.getByText('Not saved yet: Groups')).toBeVisible()
  await press(page, 'Try again')
  await expect(page.getByText('Not saved yet: Groups')).toBeHidden()

  const [truck] = called(platform, 'Tulsa 650')
  expect(creations(platform)).toEqual([
    {
      asset_type_id: 2,
      custom_name: 'Tulsa 650',
      equipment_make_id: truck.make!.equipment_make_id,
      model: 'F-650',
      odometer: 12.5,
      photo_id: expect.any(Number),
      vin: VIN,
      year: 2019,
    },
  ])
  expect(truck.organizations_assets).toHaveLength(1)
  await press(page, 'View asset details')
  await expect(heading(page, 'Asset Tulsa 650')).toBeVisible()
})

test('a retry after a lost answer does not add the new asset twice', async ({page, platform}) => {
  await signIn(page)
  await begin(page, 'Vehicle', 'Truck #5 & co')
  platform.fail('GET /api/vehicles/decodevin/:vin', {status: 503})
  await press(page, 'Scan VIN')
  await expect(page.getByText(`${VIN} could not be looked up`)).toBeVisible()
  await press(page, 'Use this VIN')
  platform.fail('PUT /uploads/*', {status: 503})
  await addPhoto(page)
  platform.fail('PUT /uploads/*', {delayMs: 1000})
  await press(page, 'Upload the photo again')
  await expect(page.getByRole('button', {name: 'Upload the photo again'})).toBeHidden()
  // The upload continues while the user looks at another step.
  await press(page, 'Back')
  await press(page, 'Next')

  // The server creates the asset, but the connection is lost before its answer arrives.
  platform.fail('POST /users/:id/assets', {drop: 'answer'})
  platform.fail('POST /fleet/assets/is-custom-name-taken', {drop: 'request', times: 'all'})
  await press(page, 'Save')
  await expect(page.getByRole('alert')).toHaveText('Error creating asset.')
  await press(page, 'Add Details, Additional Details')
  await field(page, 'Driver Name').fill('Ben')
  await press(page, 'Save')
  await field(page, 'Asset name').fill('Truck 6')
  platform.heal()
  await press(page, 'Save')
  await expect(heading(page, 'Asset Added')).toBeVisible()

  expect(creations(platform)).toHaveLength(1)
  expect(called(platform, 'Truck #5 & co')).toEqual([])
  expect(called(platform, 'Truck 6')).toMatchObject([
    {vin: VIN, driver_name: 'Ben', photo: expect.anything()},
  ])
  await press(page, 'Add new asset')
  await press(page, 'Vehicle')
  await expect(field(page, 'Asset name')).toHaveValue('')
})

test('Enter moves to the next field of a new asset, and skips disabled ones', async ({page}) => {
  await signIn(page)
  await begin(page, 'Trailer', 'Flatbed 9')
  await press(page, 'Add Details, Additional Details')
  await press(page, 'Branch')
  await page.getByRole('dialog', {name: 'Select Branch'}).getByText('Tulsa').first().click()
  for (const name of ['What Are You Listing', 'Configuration/Options', 'Year', 'Hours', 'Serial Number']) {
    await expect(field(page, name)).toBeFocused()
    await page.keyboard.type('2019')
    await page.keyboard.press('Enter')
  }
  const trackers = page.getByRole('dialog', {name: 'Choose Tracker'})
  await trackers.getByRole('radio').first().click()
  await page.getByRole('dialog', {name: 'Select date'}).getByLabel('Select date').fill('2026-03-04')
  await press(page, 'OK')
  // The previous pickers may still be closing, and each of them has a "Close" button too.
  const groups = page.getByRole('dialog', {name: 'Choose Groups'})
  await groups.getByRole('checkbox').last().click()
  await groups.getByRole('button', {name: 'Close'}).click()
  await expect(groups).toHaveCount(0)
  await page.getByRole('button', {name: /^Groups/}).click()
  await expect(groups.getByRole('checkbox').first()).toBeChecked()
  await groups.getByRole('button', {name: 'Close'}).click()
  await press(page, 'Save')
  await expect(shown(page, 'asset-placed-in-service-date')).toHaveText('03/04/2026')
  await expect(shown(page, 'asset-serial')).toHaveText('2019')
})

test('changing the make clears the model, and searches allow special characters', async ({
  page,
  platform,
}) => {
  await signIn(page)
  await begin(page, 'Equipment', 'Loader 9')
  await press(page, 'Add Details, Asset Type')
  const choose = async (picker: string, text: string, option: string) => {
    const dialog = page.getByRole('dialog', {name: picker})
    await dialog.getByPlaceholder('Search').fill(text)
    await dialog.getByRole('radio', {name: option}).click()
  }
  await press(page, 'Select Make')
  await expect(page.getByPlaceholder('Search')).toBeFocused()
  await page.getByPlaceholder('Search').fill('Bob & Sons #2')
  await expect(page.getByText('Nothing matches this search.')).toBeVisible()
  expect(platform.requestsTo('GET /makes').at(-1)?.query).toEqual({query: 'Bob & Sons #2'})
  await choose('Select Make', 'BOB', 'Bobcat')
  const models = page.getByRole('dialog', {name: 'Select Model'})
  await expect(models.getByPlaceholder('Search')).toBeFocused()
  await models.getByPlaceholder('Search').fill(' T 9&#1 ')
  await press(page, 'Add T 9&#1 as your model')
  expect(platform.requestsTo('GET /models').at(-1)?.query).toMatchObject({query: 'T 9&#1'})
  await press(page, 'Select Category')
  await choose('Select Category', 'earth', 'Earthmoving')
  await choose('Select Class', 'track', 'Compact Track Loader')
  await press(page, 'Make, Bobcat')
  await choose('Select Make', 'kub', 'Kubota')
  await models.getByRole('button', {name: 'Close'}).click()
  await press(page, 'Clear Category')
  // The review step has a "Save" button in the same place. The second click must not press that one.
  await page.getByRole('button', {name: 'Save', exact: true}).dblclick()
  await expect(shown(page, 'asset-make')).toHaveText('Kubota')
  for (const line of ['asset-model', 'asset-category', 'asset-class'])
    await expect(shown(page, line)).toHaveText('--')
  expect(creations(platform)).toEqual([])
})

test('leaving an unsaved asset asks first, and a double tap on "Save" adds one', async ({page, platform}) => {
  await signIn(page)
  await openWizard(page)
  await press(page, 'Attachment')
  await field(page, 'Asset name').fill('Auger 3')
  await press(page, 'Back')
  await press(page, 'Back')
  await press(page, 'Keep Editing')
  await press(page, 'Attachment')
  await press(page, 'Next')
  platform.fail('POST /users/:id/assets', {delayMs: 1000})
  await page.getByRole('button', {name: 'Save'}).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await press(page, 'Back')
  await press(page, 'Return to Dashboard')
  await page.getByTestId('find-asset-modal-find-asset-button').click()
  await page.getByPlaceholder('Search').fill('auger')
  await page.getByRole('button', {name: /Auger 3/}).click()
  await expect(heading(page, 'Asset Auger 3')).toBeVisible()
  expect(creations(platform)).toHaveLength(1)
})

test('going back to the asset list shows the asset that was just added', async ({page}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-assets').click()
  await page.getByPlaceholder('Search assets').fill('Auger 9')
  const title = page.getByTestId('asset-list-header-title')
  await expect(title).toHaveText('No assets')
  await press(page, 'Add asset')
  await nameAsset(page, 'Attachment', 'Auger 9')
  await press(page, 'Save')
  await press(page, 'View asset details')
  await expect(heading(page, 'Asset Auger 9')).toBeVisible()
  await page.getByRole('button', {name: 'Back', exact: true}).last().click()
  await expect(title).toHaveText('1 asset')
  // The asset has no make and no model, so its row must not show "undefined".
  await expect(page.getByTestId(/^asset-list-item-\d+$/)).toHaveText(/Auger 9(?!.*undefined)/)
})

test('the user can leave while a new asset is still being saved', async ({page, platform}) => {
  await signIn(page)
  await begin(page, 'Attachment', 'Auger 4')
  platform.fail('POST /users/:id/assets', {delayMs: 2500})
  await press(page, 'Save')
  await press(page, 'Back')
  const question = page.getByRole('alertdialog', {name: 'Leave without waiting?'})
  await question.getByText('Leave', {exact: true}).click()
  await expect(page.getByTestId('dashboard-tile-work-orders')).toBeVisible()
  await expect(page.getByTestId('toast')).toHaveText('Auger 4 has been added.')
  await expect(page.getByTestId('dashboard-tile-work-orders')).toBeVisible()
  expect(called(platform, 'Auger 4')).toHaveLength(1)
})
