import {chromium} from '@playwright/test'
import {execFileSync, execSync} from 'node:child_process'
import {existsSync} from 'node:fs'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function onPath() {
  for (const name of NAMES) {
    try {
      return execFileSync('which', [name], {stdio: ['ignore', 'pipe', 'ignore']})
        .toString()
        .trim()
    } catch {
      // This one is not installed.
    }
  }
}

/** Returns the path of an installed Chromium: the one in CHROMIUM_PATH, one on the PATH, or Playwright's own. */
export function findChromium() {
  const own = chromium.executablePath()
  return process.env.CHROMIUM_PATH ?? onPath() ?? (existsSync(own) ? own : undefined)
}

/** Installs Chromium if there is none: Playwright's download, or if that fails, the system's package. */
export function ensureChromium() {
  if (findChromium()) return
  for (const command of [
    'npx playwright install chromium',
    'apt-get update && apt-get install -y chromium',
  ]) {
    console.log(`No Chromium found. Trying: ${command}`)
    try {
      execSync(command, {stdio: 'inherit'})
    } catch {
      continue
    }
    if (findChromium()) return
  }
  console.error('The browser tests need Chromium. Install it, or name it in CHROMIUM_PATH.')
  process.exit(1)
}
