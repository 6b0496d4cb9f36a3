import type {Browser} from '@playwright/test'

import {findOpen, row, signIn} from '../e2e/fixtures'
import {workOrderParts} from '../local-platform/seed/workOrderRecords'
import type {LocalPlatform} from '../local-platform/server'
import {timeToRows} from './pageClock'

const ROWS = 700
const HOUR_MS = 3_600_000

/**
 * Gives an open work order of Marcus 500 notes and 200 photos, in the same order as the plain list (PlainList.js).
 * Returns the note that must be visible when the log is drawn.
 */
function giveUpdates(platform: LocalPlatform) {
  const {data} = platform
  const marcus = data.users.get(101)!
  const workOrder = findOpen(platform)
  const make = workOrderParts(data.newId)
  Object.assign(workOrder, {
    description: 'Many updates',
    notes: [],
    images: [],
    work_order_files: [],
    work_order_task_list_items: [],
  })
  for (let index = 0; index < ROWS; index++) {
    const date = new Date(Date.now() - index * HOUR_MS).toISOString()
    const url = `excavator-${100_000 + index}.svg`
    const photo = {url, mime_type: 'image/svg', original_filename: url, size_bytes: 900}
    if (index % 7 > 4) workOrder.work_order_files.push(make.file(photo, marcus, date))
    else workOrder.notes.push(make.note(`${index}. Oil spot under the machine every morning`, marcus, date))
  }
  return workOrder.notes[6]
}

/**
 * Measures the milliseconds from a press until 500 notes and 200 photos are drawn: in the app, and in a plain list with
 * equally many texts and pictures.
 */
export async function drawLog(browser: Browser, app: LocalPlatform, plainUrl: string, times: number) {
  const viewport = {width: 390, height: 844}
  const {id} = giveUpdates(app)
  const page = await browser.newPage({viewport})
  await page.goto(app.url)
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, 'Many updates').click()
  const plainPage = await browser.newPage({viewport})

  const log: number[] = []
  const plain: number[] = []
  for (let i = 0; i < times; i++) {
    // The first three updates are always visible. A press on this button shows all of them.
    const showAll = () => page.getByText(/^Show \d+ More Updates$/).click()
    log.push(await timeToRows(page, showAll, {testId: new RegExp(`^update-row-${id}$`)}))
    await page.getByText(/^Hide \d+ Updates$/).click()

    await plainPage.goto(`${plainUrl}/?${i}#log`)
    const open = () => plainPage.getByTestId('open').click()
    plain.push(await timeToRows(plainPage, open, {testId: /^row-8$/}))
  }
  await page.close()
  await plainPage.close()
  return {log, plain}
}
