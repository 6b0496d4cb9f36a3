import type {Browser, Page} from '@playwright/test'

import {row, signIn} from '../e2e/fixtures'
import type {LocalPlatform} from '../local-platform/server'
import {giveHeavyWorkOrder, HEAVY} from './heavyWorkOrder'
import {timeToRows, timeUntil} from './pageClock'

const hasHeading = (text: string) =>
  `[...document.querySelectorAll('[role=heading]')].some(({textContent}) => textContent === '${text}')`

const FIRST_CARD = hasHeading('Work Order Details')
const LAST_CARD = hasHeading('Time Tracking')

const countTexts = (page: Page) => page.locator('[dir=auto]').count()

/**
 * Measures the milliseconds from the press on a work order in the list until its first card is drawn, and until all
 * cards are drawn. Also measures a plain screen with equally many texts, for comparison.
 */
export async function openDetails(
  browser: Browser,
  app: LocalPlatform,
  emptyApp: LocalPlatform,
  runs: number,
) {
  giveHeavyWorkOrder(app)
  const viewport = {width: 390, height: 844}
  const page = await browser.newPage({viewport})
  await page.goto(app.url)
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  const heavy = row(page, HEAVY)
  await heavy.waitFor()
  const textsBefore = await countTexts(page)
  const openDetailsUntil = async (isThere: string) => {
    const time = await timeUntil(page, () => heavy.click(), isThere)
    await page.waitForTimeout(1000)
    return time
  }
  await openDetailsUntil(LAST_CARD) // not counted: the first time, the work order comes from the server
  const textCount = (await countTexts(page)) - textsBefore

  const plainPage = await browser.newPage({viewport})
  const times = {firstCard: [] as number[], allCards: [] as number[], plain: [] as number[]}
  for (let i = 0; i < runs; i++) {
    for (const [found, isThere] of [
      [times.firstCard, FIRST_CARD],
      [times.allCards, LAST_CARD],
    ] as const) {
      await page.getByRole('button', {name: 'Back'}).click()
      await page.waitForTimeout(500)
      found.push(await openDetailsUntil(isThere))
    }
    await plainPage.goto(`${emptyApp.url}/?${i}#texts=${textCount}`)
    const open = () => plainPage.getByTestId('open').click()
    times.plain.push(await timeToRows(plainPage, open, {testId: /^text$/}))
  }
  await Promise.all([page.close(), plainPage.close()])
  return {...times, textCount}
}
