import {expect, findOpen, pressNotification, signIn, test} from './fixtures'

test('earlier work orders are all found, each once, though a page fails', async ({page, platform}) => {
  const {id, asset, branch_id, branch} = findOpen(platform)
  const earlier = [...platform.data.workOrders.values()]
    .filter(one => one.id !== id && one.work_order_type_id === 1)
    .slice(0, 45)
  earlier.forEach((one, index) =>
    Object.assign(one, {
      asset,
      branch_id,
      branch,
      description: `Case ${index + 1}.`,
      solution: 'Worn. Replaced',
    }),
  )
  await signIn(page)
  await pressNotification(page, {routeName: 'WorkOrderDetailsRedesign', routeParams: {workOrderId: id}})
  await page.getByRole('button', {name: 'Knowledge Base'}).click()
  const search = page.getByPlaceholder('Search...')
  const asked = () => platform.requestsTo('GET /work-orders-knowledge-base').map(({query}) => query)
  await search.fill(' case ')
  await expect.poll(asked).toHaveLength(2)
  await expect(page.getByText('Case 1.')).toBeVisible()

  platform.fail('GET /work-orders-knowledge-base', {status: 500})
  const entries = page.getByText(/^Case \d+\.$/)
  const seen = new Set<string>()
  await expect(async () => {
    const shown = await entries.allTextContents()
    expect(new Set(shown).size).toBe(shown.length)
    shown.forEach(text => seen.add(text))
    await entries.last().scrollIntoViewIfNeeded()
    const tryAgain = page.getByRole('button', {name: 'Try again'})
    if (await tryAgain.isVisible()) await tryAgain.click()
    expect(seen.size).toBe(earlier.length)
  }).toPass()

  await page.getByRole('button', {name: 'View Work Order'}).last().click()
  await expect(page.getByRole('heading', {name: `WO-${earlier.at(-1)!.id}`})).toBeVisible()
  await page.getByRole('button', {name: 'Back'}).last().click()
  await expect(search).toHaveValue(' case ')
  await expect(entries.first()).toBeVisible()
  await page.getByRole('button', {name: 'Clear'}).click()
  await expect(search).toHaveValue('')
  await expect.poll(() => asked().map(({page_number}) => page_number)).toEqual(['1', '1', '2', '2', '3', '1'])
  expect(asked()[1]).toMatchObject({query: expect.stringMatching(/ case$/), match_all: 'true'})
  expect(asked()[5]).not.toHaveProperty('match_all')
})
