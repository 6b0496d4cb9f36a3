import {defineConfig} from '@playwright/test'

import type {PhoneOptions} from './fixtures'

/** Both phones walk at once. Nothing is tried again: what waits, waits for something. */
export default defineConfig<object, PhoneOptions>({
  outputDir: 'results',
  workers: 2,
  timeout: 60_000,
  reporter: [['list']],
  projects: [
    {name: 'iPhone', use: {kind: 'ios'}},
    {name: 'Android', use: {kind: 'android'}},
  ],
})
