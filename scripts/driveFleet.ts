import type {Browser, Page} from '@playwright/test'

import {signIn} from '../e2e/fixtures'
import type {LocalPlatform} from '../local-platform/server'
import {timeToRows} from './pageClock'

const MARKER = /^(marker-cluster|asset-marker-)/

/** The time at which the positions of all machines had arrived. They come as one long text. */
const PLACES_CAME_AT = `performance.getEntriesByType('resource')
  .findLast(({name, encodedBodySize}) => name.includes('fleet-graphql') && encodedBodySize > 100_000).responseEnd`

/** Records the duration of each frame in milliseconds, until STOP_FRAMES runs. */
const START_FRAMES = `{
  window.frames = []
  let last = performance.now()
  const look = now => {
    window.frames?.push(now - last)
    last = now
    if (window.frames) requestAnimationFrame(look)
  }
  requestAnimationFrame(now => { last = now; requestAnimationFrame(look) })
}`
const STOP_FRAMES = `(() => {
  const {frames} = window
  window.frames = undefined
  return frames
})()`

/** Drags the map and zooms in and out, so that clusters split and join again. */
async function moveAbout(page: Page) {
  const [x, y] = [195, 300]
  await page.mouse.move(x, y)
  for (const zoom of [-400, -400, -400, 400, 400, 400]) {
    await page.mouse.wheel(0, zoom)
    await page.waitForTimeout(500)
    await page.mouse.down()
    for (let step = 1; step <= 20; step++) {
      await page.mouse.move(x - step * 6, y + step * 4)
      await page.waitForTimeout(8)
    }
    await page.mouse.up()
    await page.mouse.move(x, y)
    await page.waitForTimeout(300)
  }
}

/**
 * Measures the clustering library alone. Uses a new page each time, so that the library runs for the first time, as in
 * the app.
 */
async function clusterInNewPage(browser: Browser, {data}: LocalPlatform) {
  const points = [...data.statuses.values()].flatMap(({location}) =>
    location
      ? {
          type: 'Feature',
          properties: {},
          geometry: {type: 'Point', coordinates: [location.longitude, location.latitude]},
        }
      : [],
  )
  const page = await browser.newPage()
  await page.addScriptTag({path: 'node_modules/supercluster/dist/supercluster.min.js'})
  const time = await page.evaluate<number>(`{
    const points = ${JSON.stringify(points)}
    const began = performance.now()
    new Supercluster({minZoom: 2, maxZoom: 12, extent: 512, radius: 40})
      .load(points)
      .getClusters([-104, 30, -92, 46], 4)
    performance.now() - began
  }`)
  await page.close()
  return time
}

/** Measures the screen with the map and the list of machines, with a fleet of 10,000 machines. */
export async function driveFleet(browser: Browser, app: LocalPlatform, runs: number) {
  app.reset({assets: 10_000})
  const page = await browser.newPage({viewport: {width: 390, height: 844}})
  await page.goto(app.url)
  await signIn(page)
  const times = {
    opening: [] as number[],
    clustering: [] as number[],
    drawing: [] as number[],
    search: [] as number[],
  }
  async function open() {
    await page.reload() // otherwise the app would still have the machines
    await page.evaluate('performance.setResourceTimingBufferSize(100_000)')
    const tile = page.getByTestId('dashboard-tile-assets')
    await tile.waitFor()
    await page.waitForTimeout(1000)
    return timeToRows(page, () => tile.click(), {testId: MARKER})
  }
  for (let i = 0; i < runs; i++) {
    times.opening.push(await open())
    // Without this delay, the answer arrives while the screen is still being drawn. A real server is never so fast.
    app.fail('POST /fleet-graphql/ FetchMapAssetsFacet', {delayMs: 1000})
    await open()
    times.drawing.push(await page.evaluate(`window.drawnAt - ${PLACES_CAME_AT}`))
    times.clustering.push(await clusterInNewPage(browser, app))
  }
  await page.waitForTimeout(1000)

  await page.evaluate(START_FRAMES)
  await moveAbout(page)
  const frames = await page.evaluate<number[]>(STOP_FRAMES)

  for (let i = 0; i < runs; i++) {
    await page.getByPlaceholder('Search assets').fill('s') // with a single letter, the list shows all machines
    await page.waitForTimeout(1000)
    const type = () => page.keyboard.press('l')
    times.search.push(await timeToRows(page, type, {testId: /^asset-list-item-\d/, text: 'sl-'}))
  }
  await page.close()
  return {...times, frames}
}
