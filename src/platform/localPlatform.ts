import {buildKeys} from './buildKeys'

/**
 * The address of the local platform. In a browser, it stands in for the outside services, because they have no browser
 * version. Without this setting, the services are off, as on a phone whose build has no keys for them.
 */
const url = buildKeys.LOCAL_PLATFORM_URL

export const hasLocalPlatform = Boolean(url)

// JSON leaves out the name and the message of an error, so this adds them.
const withErrors = (_: string, value: unknown) =>
  value instanceof Error ? {name: value.name, message: value.message} : value

/** Reports to a service what the app did. Never waits or fails, because telemetry must not disturb a screen. */
export function record(service: string, operation: string, ...args: unknown[]) {
  if (!url) return
  try {
    const body = JSON.stringify({operation, arguments: args}, withErrors)
    const headers = {'content-type': 'application/json'}
    fetch(`${url}/recorder/${service}`, {method: 'POST', headers, body}).catch(() => {})
  } catch {
    // A value that can't be written as JSON must not break a screen.
  }
}

const COLLECTS_FOR_MS = 100

/** Like `record`, for what happens at every press. Sends the report a little later, so that it delays no press. */
export const recordLater = (...call: Parameters<typeof record>) =>
  void setTimeout(() => record(...call), COLLECTS_FOR_MS)

/** Asks a service of the local platform. Resolves with undefined if there is none. Rejects if the service refuses. */
export async function ask<Answer>(path: string): Promise<Answer | undefined> {
  if (!url) return undefined
  const response = await fetch(`${url}${path}`)
  if (!response.ok) throw new Error(`${path.split('?')[0]} answered ${response.status}`)
  return response.json()
}

/** Calls `onMessage` with each message of a service. Returns a function that stops this. */
export function listen<Message>(path: string, onMessage: (message: Message) => void) {
  if (!url) return () => {}
  const socket = new WebSocket(url.replace(/^http/, 'ws') + path)
  socket.onmessage = ({data}) => onMessage(JSON.parse(data))
  return () => socket.close()
}
