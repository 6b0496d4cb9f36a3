import {buildKeys} from './buildKeys'

/**
 * The outside services have no browser version. There the local platform stands in for them, where the build
 * names one; without it they stay off, like on a phone whose build lacks their keys.
 */
const url = buildKeys.LOCAL_PLATFORM_URL

export const hasLocalPlatform = Boolean(url)

// Errors have no fields of their own that JSON would show.
const withErrors = (_: string, value: unknown) =>
  value instanceof Error ? {name: value.name, message: value.message} : value

/** Tells a service what the app did. It neither waits nor fails: telemetry never disturbs a screen. */
export function record(service: string, operation: string, ...args: unknown[]) {
  if (!url) return
  try {
    const body = JSON.stringify({operation, arguments: args}, withErrors)
    const headers = {'content-type': 'application/json'}
    fetch(`${url}/recorder/${service}`, {method: 'POST', headers, body}).catch(() => {})
  } catch {
    // What can't be written as JSON isn't worth a broken screen.
  }
}

const COLLECTS_FOR_MS = 100

/** `record` for what happens at every press. It is sent a moment later, so that no press has to wait for it. */
export const recordLater = (...call: Parameters<typeof record>) =>
  void setTimeout(() => record(...call), COLLECTS_FOR_MS)

/** Asks a service. Yields nothing where there is no local platform; rejects when it refuses. */
export async function ask<Answer>(path: string): Promise<Answer | undefined> {
  if (!url) return undefined
  const response = await fetch(`${url}${path}`)
  if (!response.ok) throw new Error(`${path.split('?')[0]} answered ${response.status}`)
  return response.json()
}

/** Follows what a service tells. Returns how to stop. */
export function listen<Message>(path: string, onMessage: (message: Message) => void) {
  if (!url) return () => {}
  const socket = new WebSocket(url.replace(/^http/, 'ws') + path)
  socket.onmessage = ({data}) => onMessage(JSON.parse(data))
  return () => socket.close()
}
