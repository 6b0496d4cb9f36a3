import {defineConfig} from '@playwright/test'

import {findChromium} from './scripts/chromium'

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'e2e/results',
  fullyParallel: true,
  workers: 4,
  // A busy machine may make one late; a real fault fails each time.
  retries: process.env.CI ? 2 : 0,
  timeout: 45_000,
  expect: {timeout: 10_000},
  reporter: [['list']],
  use: {
    actionTimeout: 10_000,
    // A press must not meet what is still sliding away. How things move is tested on its own.
    contextOptions: {reducedMotion: 'reduce'},
    screenshot: 'only-on-failure',
    // Its pages can be looked at without the film, which takes half as much work again as the tests themselves.
    trace: {mode: 'retain-on-failure', screenshots: false},
    launchOptions: {executablePath: findChromium()},
  },
  projects: [
    {name: 'phone', use: {viewport: {width: 390, height: 844}, hasTouch: true}},
    {name: 'tablet', use: {viewport: {width: 1024, height: 768}}, grep: /@tablet/},
  ],
})
