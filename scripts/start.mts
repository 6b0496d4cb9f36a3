import {spawn} from 'node:child_process'
import {createWriteStream, mkdirSync} from 'node:fs'
import {createServer} from 'node:net'
import {join} from 'node:path'

import {buildKeys, startLocalPlatform} from '../local-platform/server'
import {quietExpo, root} from './run'

/** The wanted port, or the next free one: another clone may be running. */
async function freePort(port: number): Promise<number> {
  const isFree = await new Promise<boolean>(resolve => {
    const probe = createServer()
    probe.once('error', () => resolve(false))
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(true)))
  })
  return isFree ? port : freePort(port + 1)
}

const platform = await startLocalPlatform({port: await freePort(4000)})
const appPort = await freePort(8081)
const appUrl = `http://127.0.0.1:${appPort}`

mkdirSync(join(root, '.expo'), {recursive: true})
const logFile = join(root, '.expo', 'dev-server.log')
const log = createWriteStream(logFile)

console.log('Starting Ambrel …')
const devServer = spawn('npx', ['expo', 'start', '--web', '--port', String(appPort)], {
  cwd: root,
  env: {...process.env, ...quietExpo, CI: '', BROWSER: 'none', ...buildKeys(platform.url)},
})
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
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => {
    devServer.removeAllListeners('exit')
    devServer.kill()
    process.exit(0)
  })
}

const read = async (path: string) => (await fetch(new URL(path, appUrl))).text()

/** Asks for the page and its two bundles, so that the first visitor doesn't wait for the build. */
async function warmUp() {
  for (;;) {
    try {
      const bundle = /<script src="([^"]+)"/.exec(await read('/'))?.[1]
      if (!bundle) return
      const code = await read(bundle.replaceAll('&amp;', '&'))
      const signedInApp = /"(\/src\/app\/SignedInApp\.bundle[^"]+)"/.exec(code)?.[1]
      if (signedInApp) await read(signedInApp)
      return
    } catch {
      await new Promise(resolve => setTimeout(resolve, 300))
    }
  }
}

await warmUp()
console.log(
  `\n  Ambrel runs at ${appUrl}\n\n  Press "Sign In" and choose a person. Ctrl+C stops it. Build messages: ${logFile}`,
)
