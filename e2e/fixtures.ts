import {expect, type Locator, type Page, test as base} from '@playwright/test'

import type {AssetRecord} from '@/api-types/assets'

import {buildKeys, type LocalPlatform, startLocalPlatform} from '../local-platform/server'

type Fixtures = {
  /** The servers, with fresh data for each test. */
  platform: LocalPlatform
  /** The app, opened at its login screen. */
  page: Page
}

/** Of a running `npm start`, for a quick answer while you work. Else the exported build is played. */
const appUrl = process.env.APP_URL

/** The login screen, in a page of its own. */
export async function openApp(page: Page, platform: LocalPlatform) {
  // `npm start` serves its page with the keys of its own platform.
  if (appUrl)
    await page.addInitScript(keys => void (globalThis.ambrelBuildKeys = keys), buildKeys(platform.url))
  await page.goto(appUrl ?? platform.url)
}

export const test = base.extend<Fixtures, {server: LocalPlatform}>({
  server: [
    // eslint-disable-next-line no-empty-pattern -- Playwright wants one, to read what the fixture needs
    async ({}, provide) => {
      const build = process.env.APP_BUILD ?? 'dist'
      const server = await startLocalPlatform({port: 0, serveApp: appUrl ? undefined : build})
      await provide(server)
      await server.close()
    },
    {scope: 'worker'},
  ],
  platform: async ({server}, provide) => {
    server.reset()
    await provide(server)
  },
  page: async ({page, platform}, provide) => {
    await openApp(page, platform)
    await provide(page)
  },
})

export {expect} from '@playwright/test'

/** From the login screen to the dashboard, as the person of this name. */
export async function signIn(page: Page, name = 'Marcus Oyelaran') {
  const opened = page.waitForEvent('popup')
  await page.getByRole('button', {name: 'Sign In'}).click()
  const signInPage = await opened
  await signInPage.getByRole('button', {name}).click()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
}

export async function signOut(page: Page) {
  await page.getByTestId('drawer-header-left-icon').click()
  await page.getByTestId('logout-label').click()
  await page.getByRole('button', {name: 'Sign In'}).waitFor()
}

/** Puts the app behind another one, or back in front. */
export const setInFront = (page: Page, isInFront: boolean) =>
  page.evaluate(`{
    Object.defineProperty(document, 'visibilityState', {value: '${isInFront ? 'visible' : 'hidden'}', configurable: true})
    document.dispatchEvent(new Event('visibilitychange', {bubbles: true}))
  }`)

/** Before the screen is drawn anew. */
export const pressTwice = (button: Locator) =>
  button.evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })

/** What was saved is loaded anew in vain. Nobody is told: it would read as if it were not saved. */
export async function expectSilentReload(page: Page, platform: LocalPlatform, alerts: string[] = []) {
  await expect.poll(() => platform.requestsTo('GET /work-orders/:id').at(-1)?.status).toBe(500)
  await page.waitForTimeout(300)
  await expect(page.getByRole('alert')).toHaveText(alerts)
}

/** What a phone does when a link opens the app. */
export const openLink = (page: Page, url: string) =>
  page.evaluate(detail => window.dispatchEvent(new CustomEvent('ambrel:link', {detail})), url)

/** Goes on as the person with this id: the link of a mimicry session, and the answer to its question. */
export async function changeUser(page: Page, userId: number) {
  await openLink(page, `ambrel://mimicLink?mimicPayload=${userId}`)
  const question = page.getByRole('alertdialog', {name: 'Work as somebody else?'})
  await question.getByRole('button', {name: 'Change User'}).click()
}

/** What a phone does when a notification is pressed. */
export const pressNotification = (page: Page, additionalData?: unknown) =>
  page.evaluate(detail => window.dispatchEvent(new CustomEvent('ambrel:notification-opened', {detail})), {
    additionalData,
  })

/** The rows of work orders or inspections that show this text. */
export const row = (page: Page, text: string) => page.getByTestId(/^work-order-row-/).filter({hasText: text})

/** The newest open work order, or inspection, on the list of Marcus. */
export const findOpen = ({data}: LocalPlatform, workOrderTypeId = 1) =>
  [...data.workOrders.values()].findLast(
    one =>
      one.work_order_type_id === workOrderTypeId &&
      one.work_order_status_id === 1 &&
      one.branch_id === 1 &&
      one.asset &&
      !one.archived_date &&
      one.user_assignments.some(({user}) => user?.user_id === 101),
  )!

/** Opens an asset from a work order: it is one press away. */
export async function openFromWorkOrder(page: Page, platform: LocalPlatform, asset: AssetRecord) {
  const workOrder = findOpen(platform)
  Object.assign(workOrder, {asset, asset_id: asset.asset_id})
  await pressNotification(page, {
    routeName: 'WorkOrderDetailsRedesign',
    routeParams: {workOrderId: String(workOrder.id)},
  })
  await page.getByRole('button', {name: asset.custom_name}).click()
  return workOrder
}

/** What all kinds of tasks have in common. */
export const OPEN_TASK = {
  finished: false,
  note: null,
  photos: [],
  priority: 1,
  required: true,
  task_list_id: 1,
  user: null,
}

/** An inspection with nothing left to do but to complete it. */
export const READY_INSPECTION = 84335

/** The content of a small photo. */
export const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
)
