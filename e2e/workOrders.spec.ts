import {expect, PICTURE, row, signIn, test} from './fixtures'

test('the work order list ignores a late answer to an earlier filter', async ({page, platform}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await expect(page.getByRole('heading', {name: 'Tulsa, OK'})).toBeVisible()

  // When the user returns to the screen, it shows the known work orders at once, and loads them again.
  await page.getByTestId('home-button-pressable').click()
  platform.fail('GET /users/:id/work-order-user-assignments', {delayMs: 1500})
  const lateAnswer = page.waitForResponse(/work_order_status_id=1/)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await expect(row(page, 'Open:').first()).toBeVisible()
  await page.getByRole('tab', {name: 'Closed'}).click()
  await expect(row(page, 'Closed:').first()).toBeVisible()
  await lateAnswer

  await page.getByRole('tab', {name: 'All Work Orders'}).click()
  await page.getByRole('button', {name: 'Branch: 1 selected'}).click()
  await page.getByRole('checkbox', {name: 'Plains Diesel Service - Salina, KS'}).click()
  await page.getByRole('checkbox', {name: 'Omaha, NE'}).press('Space')
  await page.getByRole('button', {name: 'Apply'}).click()
  await page.getByPlaceholder('Search Work Orders').fill('oil')
  await expect(row(page, 'Oil spot').first()).toBeVisible()
  await expect(row(page, "Won't start")).toHaveCount(0)
  expect(platform.requestsTo('GET /work-orders').at(-1)?.query.branch_id).toEqual(['1', '41', '4'])

  await page.getByRole('tab', {name: 'Assigned To Me'}).click()
  await expect(row(page, 'Closed:').first()).toBeVisible()
  await expect(row(page, 'Open:')).toHaveCount(0)
})

test('the work order list is filtered by the branch of the user, even if the branch loads late', async ({
  page,
  platform,
}) => {
  platform.fail('GET /users/:id/preferences', {delayMs: 2000})
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('tab', {name: 'All Work Orders'}).click()
  await expect(page.getByRole('button', {name: 'Branch: 1 selected'})).toBeVisible()
  await expect(row(page, 'Oil spot').first()).toBeVisible()
})

test('going back to "All Work Orders" updates the work order that was opened', async ({page, platform}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('tab', {name: 'All Work Orders'}).click()
  await expect(row(page, 'Oil spot').first()).toBeVisible()
  platform.data.workOrders.forEach(one => (one.description = 'Mast leans'))
  await row(page, 'Oil spot').first().click()
  await page.getByText('Mast leans').waitFor()
  await page.getByRole('button', {name: 'Back'}).last().click()
  await expect(row(page, 'Mast leans')).toBeVisible()
})

test('work orders are listed even if the server sends null for some fields', async ({page, platform}) => {
  await signIn(page)
  platform.set({nullFields: ['tags', 'user', 'asset', 'branch', 'status', 'diagnostic_codes']})
  await page.getByTestId('dashboard-tile-work-orders').click()
  await expect(row(page, 'WO-').first()).toBeVisible()
  await page.getByRole('tab', {name: 'All Work Orders'}).click()
  await expect(row(page, 'Oil spot').first()).toBeVisible()
})

test('a new work order keeps its entries after errors, and is added only once', async ({page, platform}) => {
  const {assets, uploads, workOrders} = platform.data
  const countBefore = workOrders.size
  const lift = [...assets.values()].find(({custom_name}) => custom_name === 'BL-1078')!

  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await page.getByRole('button', {name: 'New'}).click()
  await page.getByRole('button', {name: 'Asset (required)'}).click()
  await page.getByPlaceholder('Search Items').fill('BL-1078')
  await page.getByRole('dialog').getByRole('button', {name: 'BL-1078 JLG'}).click()
  await page.getByRole('button', {name: 'Select BL-1078'}).click()
  await page.getByRole('button', {name: 'Add Tags'}).click()
  await page.getByRole('checkbox', {name: 'Hydraulics'}).click()
  await page.getByRole('dialog', {name: 'Add Tag'}).getByRole('button', {name: 'Close'}).click()
  // An open keyboard covers half of a phone's screen. The page scrolls in the other half.
  const description = page.getByLabel('Description (Required)')
  await description.fill('Jib drifts down, ')
  await page.setViewportSize({width: 390, height: 450})
  await description.hover()
  await page.mouse.wheel(0, 100)
  await expect(page.getByText('Include Asset?')).not.toBeInViewport()
  await page.keyboard.type('see photos')
  await page.setViewportSize({width: 390, height: 844})
  await page.getByRole('button', {name: 'Assign Users'}).click()
  await page.getByRole('button', {name: 'Join Work Order'}).click()
  await page.getByRole('dialog', {name: 'Add Mechanic'}).getByRole('button', {name: 'Close'}).click()
  await page.getByRole('button', {name: 'Severity (required)'}).click()
  await page.getByRole('button', {name: 'Hard Down'}).click()
  await page.getByRole('button', {name: 'Select Hard Down'}).click()

  // On phones, many photos have the same file name.
  const photos = [PICTURE, Buffer.concat([PICTURE, PICTURE])]
  const fileChooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: 'Choose photos'}).click()
  const files = photos.map(buffer => ({name: 'image.png', mimeType: 'image/png', buffer}))
  await (await fileChooser).setFiles(files)
  const added = page.getByRole('button', {name: /^Remove photo/})
  await expect(added).toHaveCount(2)
  await expect(added.last()).toBeInViewport()

  const submit = page.getByRole('button', {name: 'Submit Work Order'})
  const message = page.getByRole('alert')
  platform.fail('PUT /uploads/*', {status: 403})
  await submit.click()
  await expect(message).toContainText('so the work order was not created. Please try again.')
  platform.fail('POST /work-orders', {status: 500})
  await submit.click()
  await expect(message).toHaveText('There was an error creating the work order. Please try again.')
  await submit.click()
  await page.getByRole('heading', {name: /^WO-/}).waitFor()
  await page.getByRole('button', {name: 'Back'}).click()
  await expect(row(page, 'Jib drifts down')).toBeVisible()

  const created = [...workOrders.values()].slice(countBefore)
  expect(created).toMatchObject([
    {
      asset_id: lift.asset_id,
      branch_id: lift.service_branch_id,
      description: 'Jib drifts down, see photos',
      severity_level: {name: 'Hard Down'},
      tags: [{name: 'Hydraulics'}],
      user_assignments: [{user: {first_name: 'Marcus'}}],
    },
  ])
  const stored = created[0].work_order_files.map(({url}) => uploads.get(url.split('/').at(-1)!)?.content)
  expect(stored).toEqual(photos)
})

test('messages appear above open modals, and Escape closes one modal at a time', async ({page, platform}) => {
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  const openForm = page.getByRole('button', {name: 'New', exact: true})
  const form = page.getByRole('dialog', {name: 'New Work Order'})
  const openTags = form.getByRole('button', {name: 'Add Tags'})
  const tags = page.getByRole('dialog', {name: 'Add Tag'})

  platform.fail('GET /work-orders/company-tags', {status: 500, body: {message: 'Tags are out of order'}})
  await openForm.click()
  await openTags.click()
  const message = page.getByRole('alert')
  await expect(message).toHaveText('Tags are out of order')
  await message.click()
  await expect(message).toHaveCount(0)
  await tags.getByRole('button', {name: 'Try again'}).click()
  await expect(tags.getByRole('checkbox', {name: 'Hydraulics'})).toBeVisible()

  await page.keyboard.press('Escape')
  await expect(tags).toHaveCount(0)
  await expect(openTags).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(form).toHaveCount(0)
  await expect(openForm).toBeFocused()
})
