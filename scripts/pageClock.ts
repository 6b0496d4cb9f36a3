import type {Page} from '@playwright/test'
import {spawn} from 'node:child_process'
import {existsSync, readFileSync} from 'node:fs'
import {join} from 'node:path'
import {setTimeout as wait} from 'node:timers/promises'

import {findChromium} from './chromium'

/**
 * Code that runs in a page and measures time there. `whenDrawn` resolves when something is visible, with the
 * milliseconds since the page was opened.
 */
const CLOCK = `
  const whenDrawn = isThere => new Promise(resolve => {
    const observer = new MutationObserver(() => {
      if (!isThere()) return
      observer.disconnect()
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now())))
    })
    observer.observe(document, {subtree: true, childList: true, characterData: true})
  })`

/** Returns a script for the head of a page. It writes the time at which the text is drawn into the page's title. */
export const startClock = (text: string) => `<script>{${CLOCK}
  whenDrawn(() => document.body?.textContent.includes('${text}')).then(time => (document.title = 'drawn: ' + time))
}</script>`

type Tab = {id: string; title: string}

/**
 * Starts a browser without Playwright, because remote control slows down a big bundle more than a small one.
 * `timeToStart` opens an address and returns the milliseconds until the text of `startClock` is drawn.
 */
export async function openBrowser(profile: string) {
  const flags = ['--headless', '--no-sandbox', '--disable-gpu', '--window-size=390,844']
  const browser = spawn(
    findChromium()!,
    [...flags, '--remote-debugging-port=0', `--user-data-dir=${profile}`, 'about:blank'],
    {stdio: 'ignore'},
  )
  const portFile = join(profile, 'DevToolsActivePort')
  while (!existsSync(portFile)) await wait(50)
  const port = readFileSync(portFile, 'utf8').split('\n')[0]
  const ask = (what: string, method = 'GET') => fetch(`http://127.0.0.1:${port}/json/${what}`, {method})

  async function timeToStart(url: string) {
    const {id} = (await (await ask(`new?${url}`, 'PUT')).json()) as Tab
    for (let looks = 0; looks < 600; looks++) {
      await wait(50)
      const tabs = (await (await ask('list')).json()) as Tab[]
      const title = tabs.find(tab => tab.id === id)?.title
      if (!title?.startsWith('drawn: ')) continue
      await ask(`close/${id}`)
      return Number(title.slice('drawn: '.length))
    }
    throw new Error(`${url} never drew its first text`)
  }
  return {timeToStart, close: () => browser.kill()}
}

/** Returns the milliseconds from a press until something is drawn. `isThere` is code that looks for it in the page. */
export async function timeUntil(page: Page, press: () => Promise<void>, isThere: string) {
  await page.evaluate(`{${CLOCK}
    const begin = ({timeStamp}) => whenDrawn(() => ${isThere}).then(end => Object.assign(window, {drawnAt: end, timeUntil: end - timeStamp}))
    for (const press of ['keydown', 'click']) addEventListener(press, begin, {capture: true, once: true})
    window.timeUntil = 0
  }`)
  await press()
  const time = await page.waitForFunction<number>('window.timeUntil')
  return time.jsonValue()
}

type Rows = {testId: RegExp; text?: string}

/** Returns the milliseconds from a press until rows are drawn that all contain this text. */
export const timeToRows = (page: Page, press: () => Promise<void>, {testId, text = ''}: Rows) =>
  timeUntil(
    page,
    press,
    `(rows => rows.length > 0 && rows.every(row => row.textContent.toLowerCase().includes('${text}')))(
      [...document.querySelectorAll('[data-testid]')].filter(row => ${testId}.test(row.dataset.testid))
    )`,
  )
