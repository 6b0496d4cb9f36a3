import {spawn, type SpawnOptions} from 'node:child_process'
import {fileURLToPath} from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url).href)

/** Expo's tools neither ask nor call home. */
export const quietExpo = {EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'}

/** Runs a command of the project to its end; a failure ends this script with the same code. */
export async function run(title: string, command: string, env: Record<string, string> = {}) {
  const began = Date.now()
  console.log(`\n— ${title}: ${command}`)
  const code = await start(command, {stdio: 'inherit'}, env)
  if (code !== 0) {
    console.error(`\n✗ ${title} failed (exit code ${code}). To repeat it alone: ${command}`)
    process.exit(code || 1)
  }
  console.log(`✓ ${title} (${Math.round((Date.now() - began) / 1000)} s)`)
}

function start(command: string, options: SpawnOptions, env: Record<string, string>) {
  return new Promise<number | null>((resolve, reject) => {
    const child = spawn(command, {cwd: root, shell: true, env: {...process.env, ...env}, ...options})
    child.on('error', reject)
    child.on('exit', resolve)
  })
}
