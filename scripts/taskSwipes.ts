import type {Browser} from '@playwright/test'

import {row, signIn} from '../e2e/fixtures'
import type {LocalPlatform} from '../local-platform/server'
import {giveHeavyWorkOrder, HEAVY, TASKS} from './heavyWorkOrder'

/** Code for the page. When a finger releases the tasks, it measures how long they move, and the longest frame. */
const WATCH = `{
  window.swipe = undefined
  const slides = [...document.querySelectorAll('[role=dialog] *')].find(
    element => getComputedStyle(element).scrollSnapType.startsWith('x'))
  addEventListener('touchend', ({timeStamp}) => {
    let [place, restsSince, lastFrame, longestFrame] = [slides.scrollLeft, timeStamp, timeStamp, 0]
    const look = () => {
      const now = performance.now()
      longestFrame = Math.max(longestFrame, now - lastFrame)
      lastFrame = now
      if (slides.scrollLeft !== place) [place, restsSince] = [slides.scrollLeft, now]
      if (now - restsSince > 100) window.swipe = {time: restsSince - timeStamp, longestFrame}
      else requestAnimationFrame(look)
    }
    look()
  }, {capture: true, once: true})
}`

/** Measures how long the tasks move after a swipe, and the longest frame during this time, in milliseconds. */
export async function swipeTasks(browser: Browser, app: LocalPlatform, swipes: number) {
  const firstTask = giveHeavyWorkOrder(app)
  const page = await browser.newPage({viewport: {width: 390, height: 844}, hasTouch: true})
  await page.goto(app.url)
  await signIn(page)
  await page.getByTestId('dashboard-tile-work-orders').click()
  await row(page, HEAVY).click()
  await page.getByRole('button', {name: firstTask}).first().click()
  await page.getByText(`of ${TASKS} Tasks Completed`).waitFor()
  await page.waitForTimeout(1000)

  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    finger.send('Input.dispatchTouchEvent', {type, touchPoints: x === undefined ? [] : [{x, y: 500}]})
  const times: number[] = []
  const frames: number[] = []
  for (let i = 0; i < swipes; i++) {
    await page.evaluate(WATCH)
    await touch('touchStart', 330)
    for (let x = 310; x > 100; x -= 30) await touch('touchMove', x)
    await touch('touchEnd')
    const swipe = await page.waitForFunction<{time: number; longestFrame: number}>('window.swipe')
    const {time, longestFrame} = await swipe.jsonValue()
    times.push(time)
    frames.push(longestFrame)
  }
  await page.close()
  return {times, frames}
}
