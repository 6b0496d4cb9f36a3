// How fast the browser build starts, and how big the bundles are. A measurement, not a test.
import {readdirSync, statSync} from 'node:fs'
import {mkdtemp} from 'node:fs/promises'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

import {chromium, type Page} from '@playwright/test'

import {startLocalPlatform} from '../local-platform/server'
import {ensureChromium, findChromium} from './chromium'
import {quietExpo, root, run} from './run'

const RUNS = 9

const work = await mkdtemp(join(tmpdir(), 'ambrel-bench-'))
const exported = (name: string) => join(work, name)

for (const platform of ['web', 'android', 'ios']) {
  await run(
    `Export for ${platform}`,
    `npx expo export --platform ${platform} --output-dir ${exported(platform)}`,
    quietExpo,
  )
}
await run(
  'Export of an empty app',
  `cd scripts/empty-app && npx expo export --platform web --output-dir ${exported('empty')}`,
  quietExpo,
)
ensureChromium()

const median = (values: number[]) => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]

/** Milliseconds from opening the address until the text can be seen. */
async function timeToText(page: Page, url: string, text: string) {
  const began = performance.now()
  await page.goto(url, {waitUntil: 'commit'})
  await page.getByText(text, {exact: true}).first().waitFor()
  return performance.now() - began
}

const app = await startLocalPlatform({port: 0, serveApp: exported('web')})
const emptyApp = await startLocalPlatform({port: 0, serveApp: exported('empty')})
const browser = await chromium.launch({executablePath: findChromium()})

const times = {empty: [] as number[], login: [] as number[], dashboard: [] as number[]}
for (let i = 0; i < RUNS; i++) {
  // A new context each time: nothing cached, nobody signed in.
  const context = await browser.newContext({viewport: {width: 390, height: 844}})
  const page = await context.newPage()
  times.empty.push(await timeToText(page, emptyApp.url, 'Open up App.js to start working on your app!'))
  times.login.push(await timeToText(page, app.url, 'Sign In'))

  const signInPage = page.waitForEvent('popup')
  await page.getByTestId('sign-in-button').click()
  const person = (await signInPage).getByRole('button').first()
  await person.waitFor()
  const began = performance.now()
  await person.click()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  times.dashboard.push(performance.now() - began)
  await context.close()
}
await browser.close()
await Promise.all([app.close(), emptyApp.close()])

/** The size of a build's scripts in kilobytes. */
function scriptSize(folder: string): number {
  return readdirSync(folder, {withFileTypes: true, recursive: true})
    .filter(entry => entry.isFile() && /\.(js|hbc)$/.test(entry.name))
    .reduce((sum, entry) => sum + statSync(join(entry.parentPath, entry.name)).size / 1024, 0)
}

const row = (name: string, value: string) => console.log(`${name.padEnd(58)}${value.padStart(12)}`)
const ms = (values: number[]) => `${Math.round(median(values))} ms`

console.log(`\nMedian of ${RUNS} starts in Chromium, browser build of ${root}`)
row('An empty Expo app, from its address to its text', ms(times.empty))
row('Ambrel, from its address to the login screen', ms(times.login))
row('… beside the empty app (goal: at most 2.0)', (median(times.login) / median(times.empty)).toFixed(1))
row('From the click on a person to the dashboard', ms(times.dashboard))
for (const platform of ['web', 'android', 'ios']) {
  row(`Scripts for ${platform}`, `${Math.round(scriptSize(exported(platform)))} KB`)
}
