import {type Page, test as base} from '@playwright/test'

import {type LocalPlatform, startLocalPlatform} from '../local-platform/server'

type Fixtures = {
  /** The servers, with fresh data for each test. */
  platform: LocalPlatform
  /** The app, opened at its login screen. */
  page: Page
}

export const test = base.extend<Fixtures, {server: LocalPlatform}>({
  server: [
    async ({}, use) => {
      const server = await startLocalPlatform({port: 0, serveApp: process.env.APP_BUILD ?? 'dist'})
      await use(server)
      await server.close()
    },
    {scope: 'worker'},
  ],
  platform: async ({server}, use) => {
    server.reset()
    await use(server)
  },
  page: async ({page, platform}, use) => {
    await page.goto(platform.url)
    await use(page)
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
