import {expect, openFromWorkOrder, pressTwice, signIn, test} from './fixtures'

const ON_RENT = 5

test('keypad codes are assigned to the current rental, and a refused removal shows an error', async ({
  page,
  platform,
}) => {
  const {data} = platform
  const running = [...data.rentals.values()].find(
    ({rental_status_id, equipment}) => rental_status_id === ON_RENT && equipment?.keypad,
  )!
  const {equipment: asset, rental_id} = running
  // The machine also has an earlier rental that has ended.
  const ended = [...data.rentals.values()].find(one => one.rental_status_id === 7)!
  Object.assign(ended, {equipment: asset, equipment_id: asset!.asset_id})
  const onRental = () =>
    [...data.keypads.assignments.values()]
      .filter(one => one.rental_id === rental_id)
      .map(({keypad_code, keypad_code_assignment_status: {name}}) => `${keypad_code.code} ${name}`)

  await signIn(page, 'Luis Ortega')
  await page.getByTestId('dashboard-tile-rentals').click()
  await page.getByRole('tab', {name: 'Historical'}).click()
  await expect(page.getByTestId(`rental-row-${ended.rental_id}`)).toBeVisible()
  await openFromWorkOrder(page, platform, asset!)
  platform.fail('GET /rentals/:id/keypad-codes', {status: 500})
  await page.getByRole('button', {name: 'Keycodes'}).click()
  await page.getByRole('button', {name: 'Try again'}).click()

  const [first, second] = ['Yard crew', 'Service truck']
  const assign = (name: string) => page.getByRole('button', {name: `Assign keypad code ${name}`})
  const place = await assign('Marcus Oyelaran').boundingBox()
  platform.fail('POST /rentals/:id/assign-keypad-code', {drop: 'answer', delayMs: 500})
  await pressTwice(assign(first))
  await assign(second).click()
  await expect(assign(first)).toHaveCount(0)
  await expect(assign(second)).toHaveCount(0)
  await expect(page.getByText('Pending', {exact: true})).toHaveCount(2)
  // The other rows have not moved, so that the next press doesn't hit the wrong one.
  expect(await assign('Marcus Oyelaran').boundingBox()).toEqual(place)
  expect(onRental()).toEqual(expect.arrayContaining(['4071 Pending', '2290 Pending']))
  expect(platform.requestsTo('POST /rentals/:id/assign-keypad-code')).toHaveLength(2)

  // The code is on its way, but the new list can't be loaded. A second press would say that this has failed.
  const third = assign('Marcus Oyelaran')
  platform.fail('GET /rentals/:id/keypad-codes', {status: 503, times: 'all'})
  await third.click()
  await expect(page.getByText('The keypad codes could not be refreshed.')).toBeVisible()
  await expect(third).toBeDisabled()
  platform.heal()
  await page.getByRole('button', {name: 'Try again'}).click()
  await expect(third).toHaveCount(0)

  // The keypad receives the new codes when the machine's tracker reports the next time.
  platform.report(asset!.asset_id, {})
  await page.getByRole('button', {name: 'Back'}).last().click()
  await page.getByRole('button', {name: 'Keycodes'}).click()
  const remove = page.getByRole('button', {name: `Remove keypad code ${first}`})
  await remove.click()
  await page.getByRole('button', {name: 'Cancel'}).click()
  platform.fail('DELETE /rentals/:id/assign-keypad-code/:id', {status: 403})
  await remove.click()
  await page.getByRole('button', {name: 'Remove', exact: true}).click()
  await expect(page.getByRole('alert')).toHaveText(
    `Unable to remove keypad code ${first} from rental ${rental_id}.`,
  )
  expect(onRental()).toContain('4071 Added')
  // The answer gets lost, and the next one too. The screen still has to show that the code is on its way out.
  platform.fail('DELETE /rentals/:id/assign-keypad-code/:id', {drop: 'answer'})
  platform.fail('GET /rentals/:id/keypad-codes', {status: 503})
  await remove.click()
  await page.getByRole('button', {name: 'Remove', exact: true}).click()
  await expect(page.getByText('Pending Deletion')).toBeVisible()
  await expect(remove).toHaveCount(0)

  await page.getByText(first, {exact: true}).click()
  await expect(page.getByTestId('keypad-code')).toHaveText('4071')
  expect(platform.requestsTo('* /assets/:id/keypad-codes')).toEqual([])
})
