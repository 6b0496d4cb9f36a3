import {spawn} from 'node:child_process'
import {createWriteStream, mkdirSync} from 'node:fs'
import {createServer} from 'node:net'
import {join} from 'node:path'
import {setTimeout as wait} from 'node:timers/promises'

import {buildKeys, type LocalPlatform, startLocalPlatform} from '../local-platform/server'
import {quietExpo, root} from './run'

const PLATFORM_PORT = 4000
const APP_PORT = 8081

/** Starts the local platform on the first free port. Other clones may use some ports, or start right now. */
async function startPlatform(port: number): Promise<LocalPlatform> {
  try {
    return await startLocalPlatform({port, machinesMove: true})
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
    return startPlatform(port + 1)
  }
}

async function freePort(port: number): Promise<number> {
  const isFree = await new Promise<boolean>(resolve => {
    const probe = createServer()
    probe.once('error', () => resolve(false))
    probe.listen(port, () => probe.close(() => resolve(true)))
  })
  return isFree ? port : freePort(port + 1)
}

const platform = await startPlatform(PLATFORM_PORT)
// The search for the app's port begins at a number that depends on the platform's port. Each clone has its own platform
// port, so two clones that start at the same time don't take the same port for the app.
const appPort = await freePort(APP_PORT + Number(new URL(platform.url).port) - PLATFORM_PORT)
const appUrl = `http://127.0.0.1:${appPort}`

mkdirSync(join(root, '.expo'), {recursive: true})
const logFile = join(root, '.expo', 'dev-server.log')
const log = createWriteStream(logFile)

console.log('Starting Ambrel …')
// Started directly, without npx or a shell: if those are stopped, the dev server continues to run.
const devServer = spawn(
  process.execPath,
  ['node_modules/expo/bin/cli', 'start', '--web', '--port', String(appPort)],
  {cwd: root, env: {...process.env, ...quietExpo, CI: '', BROWSER: 'none', ...buildKeys(platform.url)}},
)
for (const stream of [devServer.stdout, devServer.stderr]) {
  stream.pipe(log, {end: false})
  stream.on('data', chunk => {
    if (/error|unable to resolve/i.test(String(chunk))) process.stderr.write(chunk)
  })
}
devServer.on('exit', code => {
  console.error(`The app's dev server has ended. Its messages: ${logFile}`)
  process.exit(code ?? 1)
})
// The dev server stops together with the local platform, because nobody could sign in without the platform.
process.on('exit', () => devServer.kill())
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
  process.on(signal, () => {
    devServer.removeAllListeners('exit')
    process.exit(0)
  })
}

const ask = (path: string) => fetch(new URL(path, appUrl))

async function firstPage(): Promise<string> {
  try {
    return await (await ask('/')).text()
  } catch {
    await wait(300)
    return firstPage()
  }
}

/** Requests the page and its two bundles. This builds them, so that the browser doesn't have to wait. */
async function warmUp() {
  const path = /<script src="([^"]+)"/.exec(await firstPage())?.[1]
  const bundle = await ask(path?.replaceAll('&amp;', '&') ?? '/')
  if (!bundle.ok) return // The build has failed. The dev server has printed why, and builds again after a change.
  const code = await bundle.text()
  if (!code.includes(platform.url)) {
    console.error(`Another program answers at ${appUrl}. Stop it, or start Ambrel again.`)
    process.exit(1)
  }
  const signedInApp = /"(\/src\/app\/SignedInApp\.bundle[^"]+)"/.exec(code)?.[1]
  if (signedInApp) await (await ask(signedInApp)).text()
}

await warmUp()
console.log(
  `\n  Ambrel runs at ${appUrl}\n\n  Press "Sign In" and choose a person. Ctrl+C stops it. Build messages: ${logFile}`,
)
