import {expect, type Locator, type Page, test as base} from '@playwright/test'

import type {AssetRecord} from '@/api-types/assets'

import {buildKeys, type LocalPlatform, startLocalPlatform} from '../local-platform/server'

type Fixtures = {
  /** The local servers, with fresh data for each test. */
  platform: LocalPlatform
  /** The app, opened at its login screen. */
  page: Page
}

/** The address of a running `npm start`, for quick tests while you work. Without it, tests use the exported build. */
const appUrl = process.env.APP_URL

/** Opens the app in this page, at its login screen. */
export async function openApp(page: Page, platform: LocalPlatform) {
  // The app of `npm start` is built for its own local platform. These keys make it use the platform of the test.
  if (appUrl)
    await page.addInitScript(keys => void (globalThis.ambrelBuildKeys = keys), buildKeys(platform.url))
  await page.goto(appUrl ?? platform.url)
}

export const test = base.extend<Fixtures, {server: LocalPlatform}>({
  server: [
    // eslint-disable-next-line no-empty-pattern -- Playwright reads from this pattern which fixtures are needed: none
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

/** Signs in as the person with this name. Starts at the login screen and ends at the dashboard. */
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

/** Sends the app to the background, or back to the foreground. */
export const setInFront = (page: Page, isInFront: boolean) =>
  page.evaluate(`{
    Object.defineProperty(document, 'visibilityState', {value: '${isInFront ? 'visible' : 'hidden'}', configurable: true})
    document.dispatchEvent(new Event('visibilitychange', {bubbles: true}))
  }`)

/** Presses a button twice, before React can render the screen again. */
export const pressTwice = (button: Locator) =>
  button.evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })

/**
 * Waits until the app has tried to reload a saved work order and failed. Expects no message about this, because the
 * user would believe that the work order was not saved.
 */
export async function expectSilentReload(page: Page, platform: LocalPlatform, alerts: string[] = []) {
  await expect.poll(() => platform.requestsTo('GET /work-orders/:id').at(-1)?.status).toBe(500)
  await page.waitForTimeout(300)
  await expect(page.getByRole('alert')).toHaveText(alerts)
}

/** Simulates a link that opens the app on a phone. */
export const openLink = (page: Page, url: string) =>
  page.evaluate(detail => window.dispatchEvent(new CustomEvent('ambrel:link', {detail})), url)

/** Continues as the person with this id: opens the link of a mimicry session, and confirms the question of the app. */
export async function changeUser(page: Page, userId: number) {
  await openLink(page, `ambrel://mimicLink?mimicPayload=${userId}`)
  const question = page.getByRole('alertdialog', {name: 'Work as somebody else?'})
  await question.getByRole('button', {name: 'Change User'}).click()
}

/** Simulates that the user presses a notification on a phone. */
export const pressNotification = (page: Page, additionalData?: unknown) =>
  page.evaluate(detail => window.dispatchEvent(new CustomEvent('ambrel:notification-opened', {detail})), {
    additionalData,
  })

/** The rows of work orders or inspections that show this text. */
export const row = (page: Page, text: string) => page.getByTestId(/^work-order-row-/).filter({hasText: text})

/** Returns the newest open work order in the list of Marcus. With type 2, returns the newest open inspection. */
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

/** Opens the details of an asset. Uses a link in a work order, because this is the shortest way. */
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

/** The fields that all kinds of tasks have. */
export const OPEN_TASK = {
  finished: false,
  note: null,
  photos: [],
  priority: 1,
  required: true,
  task_list_id: 1,
  user: null,
}

/** The id of an inspection that can be completed at once. */
export const READY_INSPECTION = 84335

/** The content of a small photo. */
export const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
)
