import {spawn, type SpawnOptions} from 'node:child_process'
import {fileURLToPath} from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url).href)

/** With these settings, Expo's tools ask no questions and send nothing to the internet. */
export const quietExpo = {EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1'}

/** Runs a command in the project's folder. If it fails, this script exits with the command's exit code. */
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
