import {defineConfig} from '@playwright/test'

import type {PhoneOptions} from './fixtures'

/**
 * Tests both phones at the same time. Failed tests are not repeated: all tests wait for events, not for a fixed time,
 * so a slow machine can't break them.
 */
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
