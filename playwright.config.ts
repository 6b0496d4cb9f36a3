import {defineConfig} from '@playwright/test'

import {findChromium} from './scripts/chromium'

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'e2e/results',
  fullyParallel: true,
  workers: 4,
  // On a busy machine, a test can fail only because it is slow. But look into each test that is listed as "flaky": a race
  // in the app fails only sometimes, too.
  retries: process.env.CI ? 2 : 0,
  timeout: 45_000,
  expect: {timeout: 10_000},
  reporter: [['list']],
  use: {
    actionTimeout: 10_000,
    // Without animations, a click can't hit something that is still moving away.
    contextOptions: {reducedMotion: 'reduce'},
    screenshot: 'only-on-failure',
    // The trace shows the pages also without screenshots, which would cost half as much work as the tests.
    trace: {mode: 'retain-on-failure', screenshots: false},
    launchOptions: {executablePath: findChromium()},
  },
  projects: [
    {name: 'phone', use: {viewport: {width: 390, height: 844}, hasTouch: true}},
    {name: 'tablet', use: {viewport: {width: 1024, height: 768}}, grep: /@tablet/},
  ],
})
