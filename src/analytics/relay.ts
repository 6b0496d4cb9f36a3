import {fetchAsUser} from '@/api/request/fetchAsUser'
import type {Analytics} from '@/platform/analytics.types'

import {
  HeapProjectId,
  TallibarServiceEndpoint,
  tallibarEnvironment,
  type TallibarLevel,
} from './tallibarEnvironment'
import {setTracerUser, type TallibarIdentity, type Tracer} from './tallibarIdentity'

export type EventProperties = Record<string, unknown>

export type TallibarOptions = {
  accessToken: string
  idToken: string
  heapInstance: Analytics
  /** Whether the relay controls the in-app messaging service. The app does this itself. */
  intercom: false
  appPlatform: string
  getScreenDimensions(): string
  extendEventProps(): EventProperties
  datadogRumInstance: Tracer & {addAction(name: string, context: EventProperties): unknown}
}

/** The relay while it runs for one user. */
type Session = {
  appName: string
  level: TallibarLevel
  options: TallibarOptions
  askedIdentity?: Promise<TallibarIdentity>
}

// The events of one second go into one request, but never more than 20.
const SEND_AFTER_MS = 1000
const EVENTS_PER_REQUEST = 20

let session: Session | undefined
let identity: TallibarIdentity | undefined
let unsentEvents: {name: string; properties: EventProperties}[] = []
let timer: ReturnType<typeof setTimeout> | undefined
let taskAtStart: (() => void) | undefined
const listeners = new Set<() => void>()

function setIdentity(next: TallibarIdentity | undefined) {
  identity = next
  listeners.forEach(listener => listener())
}

export const getTallibarIdentity = () => identity

/** Calls `listener` after each change of the identity. Returns a function that ends this. */
export function subscribeToIdentity(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

async function post({level, options: {accessToken}}: Session, path: string, body: unknown) {
  const response = await fetchAsUser(
    `${TallibarServiceEndpoint[level]}${path}`,
    {
      method: 'POST',
      headers: {authorization: `Bearer ${accessToken}`, 'content-type': 'application/json'},
      body: JSON.stringify(body),
    },
    accessToken,
  )
  if (!response.ok) throw new Error(`The analytics relay answered ${response.status}`)
  return response
}

async function askIdentity(asking: Session): Promise<TallibarIdentity> {
  const {accessToken, idToken, heapInstance, datadogRumInstance} = asking.options
  const response = await post(asking, '/identity', {accessToken, idToken, level: asking.level})
  const person: TallibarIdentity = await response.json()
  if (asking === session) {
    const {unique_identity, user_id, company_id, company_name, mimic_user} = person
    heapInstance.identify(unique_identity)
    heapInstance.addUserProperties({user_id, company_id, company_name, mimic_user})
    setTracerUser(datadogRumInstance, person)
    setIdentity(person)
  }
  return person
}

/** Returns the identity of the user. It is requested only once. After a failure, the next events request it again. */
function identityOf(asking: Session) {
  asking.askedIdentity ??= askIdentity(asking).catch(error => {
    asking.askedIdentity = undefined
    throw error
  })
  return asking.askedIdentity
}

/** Sends the waiting events. If this fails, they are lost, because analytics must never disturb the user. */
export async function sendEvents() {
  clearTimeout(timer)
  timer = undefined
  const events = unsentEvents
  unsentEvents = []
  const sending = session
  if (!sending || !TallibarServiceEndpoint[sending.level]) return
  try {
    const {unique_identity} = await identityOf(sending)
    if (events.length === 0) return
    await post(
      sending,
      '/events',
      events.map(event => ({...event, identity: unique_identity})),
    )
  } catch {}
}

/** Starts the relay for a user. */
export function startRelay(appName: string, level: TallibarLevel, options: TallibarOptions) {
  session = {appName, level, options}
  tallibarEnvironment.setPromotionLevel(level)
  options.heapInstance.start(HeapProjectId[level])
  taskAtStart?.()
  taskAtStart = undefined
  void sendEvents()
}

/** Passes the latest options of the screens to the relay, if it runs. */
export function updateRelay(options: TallibarOptions) {
  if (session) session.options = options
}

/** Stops the relay. Until it starts again, events are refused and no user is known. */
export function stopRelay() {
  taskAtStart = undefined
  if (!session) return
  void sendEvents()
  session.options.heapInstance.resetIdentity()
  session = undefined
  tallibarEnvironment.setPromotionLevel(undefined)
  setIdentity(undefined)
}

/** Runs the task now, or when the relay starts. If several tasks wait, only the latest is kept. */
export function whenRelayRuns(task: () => void) {
  if (session) task()
  else taskAtStart = task
}

/** Adds the properties that every event has. */
export function buildHeapProperties(properties: EventProperties): EventProperties {
  if (!session) return properties
  const {appPlatform, getScreenDimensions, extendEventProps} = session.options
  return {
    app_name: session.appName,
    app_platform: appPlatform,
    screen_dimensions: getScreenDimensions(),
    ...extendEventProps(),
    ...properties,
  }
}

/** Sends an event. Throws an error if the relay isn't running, so screens use `heapEvent` instead. */
export function sendHeapEvent(name: string, given: EventProperties = {}) {
  tallibarEnvironment.getPromotionLevel()
  const properties = buildHeapProperties(given)
  session?.options.heapInstance.track(name, properties)
  session?.options.datadogRumInstance.addAction(name, properties)
  unsentEvents.push({name, properties})
  if (unsentEvents.length >= EVENTS_PER_REQUEST) void sendEvents()
  else timer ??= setTimeout(sendEvents, SEND_AFTER_MS)
}
