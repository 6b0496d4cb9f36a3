import {expect, row, signIn, test} from './fixtures'

test('an asset gets one inspection, and the next press opens that one', async ({page, platform}) => {
  const {assets, workOrders} = platform.data
  const openInspections = () =>
    [...workOrders.values()].filter(
      ({work_order_type_id, status}) => work_order_type_id === 2 && status.name === 'Open',
    )
  const before = openInspections()
  const {asset_id, custom_name} = [...assets.values()].find(
    asset => asset.company_id === 1854 && before.every(open => open.asset_id !== asset.asset_id),
  )!

  await signIn(page)
  await page.getByTestId('dashboard-tile-inspections').click()
  const message = page.getByRole('alert')
  for (const time of ['first', 'second']) {
    await page.getByRole('button', {name: 'New', exact: true}).click()
    await page.getByPlaceholder('Search Items').fill(custom_name)
    await page.getByRole('button', {name: custom_name}).click()
    await page.getByRole('button', {name: `Create Inspection for ${custom_name}`}).click()
    await expect(message, time).toHaveText(/^INSP-\d+ is open$/)
    await message.click()
    await expect(message).toHaveCount(0)
  }

  await expect(row(page, custom_name)).toHaveCount(1)
  expect(openInspections().slice(before.length)).toMatchObject([
    {asset_id, user_assignments: [{user: {first_name: 'Marcus'}}]},
  ])
})
