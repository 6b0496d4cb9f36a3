// Measures how fast the browser build starts and shows lists, how fast answers of the server reach the store, and how
// big the bundles are. It is not a test: it never fails because of a slow result.
import {chromium} from '@playwright/test'
import {execFileSync} from 'node:child_process'
import {readdirSync, readFileSync, statSync, writeFileSync} from 'node:fs'
import {mkdtemp, rm} from 'node:fs/promises'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

import {signIn} from '../e2e/fixtures'
import {type LocalPlatform, startLocalPlatform} from '../local-platform/server'
import {ensureChromium, findChromium} from './chromium'
import {clusterFleet} from './clusterFleet'
import {drawLog} from './drawLog'
import {driveFleet} from './driveFleet'
import {hearTags} from './hearTags'
import {openDetails} from './openDetails'
import {openBrowser, startClock, timeToRows} from './pageClock'
import {quietExpo, root, run} from './run'
import {swipeTasks} from './taskSwipes'

const RUNS = 9
const PHONE = {width: 390, height: 844}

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

const FIRST_TEXT = {empty: 'Open up App.js to start working on your app!', web: 'Sign In'}
type Build = keyof typeof FIRST_TEXT

for (const [name, text] of Object.entries(FIRST_TEXT)) {
  const page = join(exported(name), 'index.html')
  writeFileSync(page, readFileSync(page, 'utf8').replace('</head>', `${startClock(text)}</head>`))
}
const serve = (name: Build) => startLocalPlatform({port: 0, serveApp: exported(name)})

const app = await serve('web')
const emptyApp = await serve('empty')

async function startBothApps() {
  const unwatched = await openBrowser(exported('profile'))
  // Each run uses a new address, so that the browser has nothing in its cache.
  async function start(name: Build) {
    const server = await serve(name)
    const time = await unwatched.timeToStart(server.url)
    await server.close()
    return time
  }
  await start('empty') // not counted: the browser is starting too
  for (let i = 0; i < RUNS; i++) {
    times.emptyStart.push(await start('empty'))
    times.start.push(await start('web'))
  }
  unwatched.close()
}

const browser = await chromium.launch({executablePath: findChromium()})

async function chooseAPerson() {
  const page = await browser.newPage({viewport: PHONE})
  await page.goto(app.url)
  const signInPage = page.waitForEvent('popup')
  await page.getByTestId('sign-in-button').click()
  const person = (await signInPage).getByRole('button').first()
  await person.waitFor()
  const began = performance.now()
  await person.click()
  await page.getByTestId('dashboard-suggest-an-improvement').waitFor()
  const time = performance.now() - began
  await page.close()
  return time
}

/** Replaces all work orders by `count` open ones that are assigned to the user. Nobody has so many in reality. */
function giveWorkOrders({data}: LocalPlatform, firstName: string, count: number) {
  const user = [...data.users.values()].find(({first_name}) => first_name === firstName)!
  const open = [...data.workOrders.values()].filter(
    workOrder =>
      workOrder.branch_id === user.branch_id &&
      workOrder.work_order_status_id === 1 &&
      workOrder.work_order_type_id === 1 &&
      !workOrder.archived_date,
  )
  const assignment = open.flatMap(workOrder => workOrder.user_assignments)[0]
  data.workOrders.clear()
  for (let id = 1; id <= count; id++) {
    data.workOrders.set(id, {
      ...open[id % open.length],
      id,
      user_assignments: [{...assignment, id, user, end_date: null}],
    })
  }
}

/** Measures opening and searching the app's list of 2,000 work orders, and a plain list of 2,000 texts. */
async function searchLists() {
  const workOrder = /^work-order-row/
  const text = /^row$/

  giveWorkOrders(app, 'Marcus', 2000)
  const page = await browser.newPage({viewport: PHONE})
  await page.goto(app.url)
  await signIn(page)
  const openWorkOrders = () => page.getByTestId('dashboard-tile-work-orders').click()
  await timeToRows(page, openWorkOrders, {testId: workOrder}) // not counted: the first time, they come from the server

  const plainPage = await browser.newPage({viewport: PHONE})
  const openTexts = () => plainPage.getByTestId('open').click()

  for (let i = 0; i < RUNS; i++) {
    await page.getByTestId('home-button-pressable').click()
    times.opening.push(await timeToRows(page, openWorkOrders, {testId: workOrder}))
    await plainPage.goto(`${emptyApp.url}/?${i}#list`)
    times.plainOpening.push(await timeToRows(plainPage, openTexts, {testId: text}))
  }

  await page.getByRole('tab', {name: 'All Work Orders'}).click()
  const lists = [
    {list: page, field: 'Search Work Orders', testId: workOrder, found: times.search},
    {list: plainPage, field: 'Search', testId: text, found: times.plainSearch},
  ]
  for (let i = 0; i < RUNS; i++) {
    for (const {list, field, testId, found} of lists) {
      await list.getByPlaceholder(field).fill('wo') // every row contains this, as in "WO-1234"
      await list.waitForTimeout(500)
      found.push(await timeToRows(list, () => list.keyboard.press('n'), {testId, text: 'won'}))
    }
  }
}

const times = {
  emptyStart: [] as number[],
  start: [] as number[],
  signIn: [] as number[],
  plainOpening: [] as number[],
  opening: [] as number[],
  plainSearch: [] as number[],
  search: [] as number[],
}
await startBothApps()
for (let i = 0; i < RUNS; i++) times.signIn.push(await chooseAPerson())
const swipes = await swipeTasks(browser, app, RUNS)
const details = await openDetails(browser, app, emptyApp, RUNS)
const logs = await drawLog(browser, app, emptyApp.url, RUNS)
await searchLists()
const clusters = await clusterFleet(RUNS * 5)
const fleet = await driveFleet(browser, app, RUNS)
const tags = hearTags(RUNS * 5)
await browser.close()
await Promise.all([app.close(), emptyApp.close()])

const storeTimes = execFileSync('npx', ['jest', '--testMatch', '**/store.bench.tsx'], {
  cwd: root,
  encoding: 'utf8',
})

/** Returns the total size of a build's scripts in kilobytes. */
function scriptSize(folder: string): number {
  return readdirSync(folder, {withFileTypes: true, recursive: true})
    .filter(entry => entry.isFile() && /\.(js|hbc)$/.test(entry.name))
    .reduce((sum, entry) => sum + statSync(join(entry.parentPath, entry.name)).size / 1024, 0)
}

/**
 * Returns the size of the scripts that load before the login screen. The page contains only these. The others load
 * while the user is on the login screen.
 */
const firstScriptSize = () =>
  [...readFileSync(join(exported('web'), 'index.html'), 'utf8').matchAll(/<script src="([^"]+)"/g)]
    .map(([, path]) => statSync(join(exported('web'), path)).size / 1024)
    .reduce((sum, size) => sum + size, 0)

const row = (name: string, value: string) => console.log(`${name.padEnd(66)}${value.padStart(12)}`)
/** Returns a percentile of the values: for example, with a share of 0.95, 95 percent of them are smaller. */
const part = (values: number[], share: number) =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length * share)]
const median = (values: number[]) => part(values, 0.5)
const ms = (values: number[]) => `${Math.round(median(values))} ms`
const tenths = (values: number[]) => `${median(values).toFixed(1)} ms`
const ratio = (ours: number[], plain: number[]) => (median(ours) / median(plain)).toFixed(1)

console.log(`\nMedian of ${RUNS} times in Chromium, browser build of ${root}`)
row('An empty Expo app, from its address to its text', ms(times.emptyStart))
row('Ambrel, from its address to the login screen', ms(times.start))
row('… beside the empty app (goal: at most 2.0)', ratio(times.start, times.emptyStart))
row('From the click on a person to the dashboard', ms(times.signIn))
row('A plain list of 2,000 texts, from a press to its rows', ms(times.plainOpening))
row('2,000 work orders, from the press on their tile to their rows', ms(times.opening))
row('… beside the plain list (goal: at most 1.5)', ratio(times.opening, times.plainOpening))
row('A plain list of 2,000 texts, from a key to the rows found', ms(times.plainSearch))
row('2,000 work orders, from a key to the rows found', ms(times.search))
row('… beside the plain list (goal: at most 1.5)', ratio(times.search, times.plainSearch))
row(`A plain screen of ${details.textCount} texts, from a press to its texts`, ms(details.plain))
row('A work order with as many, from the press on its row to its first card', ms(details.firstCard))
row('… beside the plain screen (goal: at most 1.5)', ratio(details.firstCard, details.plain))
row('… to all its cards', ms(details.allCards))
row('A plain list of 500 texts and 200 pictures, from a press to rows', ms(logs.plain))
row('500 updates and 200 photos, from a press to their rows', ms(logs.log))
row('… beside the plain list (goal: at most 1.5)', ratio(logs.log, logs.plain))
row('30 tasks, from a swipe until the next one rests', ms(swipes.times))
row('… the longest frame meanwhile', ms(swipes.frames))
row('10,000 machines, sorted into clusters by the library alone', tenths(clusters.plain))
row("… from the service's answer to what the map draws", tenths(clusters.whole))
row(
  '… more than 1.5 times the library (goal: at most a frame, 17 ms)',
  tenths([median(clusters.whole) - 1.5 * median(clusters.plain)]),
)
row('… after a move of the map', tenths(clusters.moved))
row('From the press on their tile to the first markers', ms(fleet.opening))
row("… from the service's answer, when it comes to a screen at rest", ms(fleet.drawing))
row('… the clustering alone in a new page', ms(fleet.clustering))
row('A frame while the map is dragged and zoomed', tenths(fleet.frames))
row('… 95 of 100 are shorter than (goal: 33 ms)', tenths([part(fleet.frames, 0.95)]))
row('From a key to the machines found', ms(fleet.search))
row('10,000 advertisements of 500 tags, decoded from Base64 alone', tenths(tags.decoding))
row('… heard by the gateway, up to its requests', tenths(tags.hearing))
row('… beside the decoding (goal: at most 5)', ratio(tags.hearing, tags.decoding))
for (const platform of ['web', 'android', 'ios']) {
  row(`Scripts for ${platform}`, `${Math.round(scriptSize(exported(platform)))} KB`)
}
row('Scripts before the login screen, of those for web', `${Math.round(firstScriptSize())} KB`)
console.log(`\n${storeTimes}`)

await rm(work, {recursive: true, force: true})
