import type {Browser, Page} from '@playwright/test'

/**
 * The page takes its own time. `whenDrawn` resolves once something is there and painted, with the milliseconds since
 * the page was opened.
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

/** For the head of a page: tells in its title when this text was drawn. */
export const startClock = (text: string) => `<script>{${CLOCK}
  whenDrawn(() => document.body?.textContent.includes('${text}')).then(time => (document.title = 'drawn: ' + time))
}</script>`

/**
 * Milliseconds from opening an address until its clock's text is drawn. No debugger watches that tab: it would hold
 * up a big bundle more than a small one, and the users' pages are not watched either.
 */
export async function timeToStart(browser: Browser, url: string): Promise<number> {
  const session = await browser.newBrowserCDPSession()
  const {targetId} = await session.send('Target.createTarget', {url})
  for (;;) {
    await new Promise(resolve => setTimeout(resolve, 50))
    const {targetInfos} = await session.send('Target.getTargets')
    const title = targetInfos.find(target => target.targetId === targetId)?.title
    if (!title?.startsWith('drawn: ')) continue
    await session.send('Target.closeTarget', {targetId})
    await session.detach()
    return Number(title.slice('drawn: '.length))
  }
}

type Rows = {testId: RegExp; text?: string}

/** Milliseconds from the press of a key or button until rows are drawn, all of them with this text. */
export async function timeToRows(page: Page, press: () => Promise<void>, {testId, text = ''}: Rows) {
  await page.evaluate(`{${CLOCK}
    const rows = () => [...document.querySelectorAll('[data-testid]')].filter(row => ${testId}.test(row.dataset.testid))
    const fit = () => rows().length > 0 && rows().every(row => row.textContent.toLowerCase().includes('${text}'))
    window.timeToRows = new Promise(resolve => {
      const begin = ({timeStamp}) => whenDrawn(fit).then(end => resolve(end - timeStamp))
      for (const press of ['keydown', 'click']) addEventListener(press, begin, {capture: true, once: true})
    })
    undefined
  }`)
  await press()
  return page.evaluate<number>('window.timeToRows')
}
