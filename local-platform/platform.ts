import {EventEmitter} from 'node:events'

import type {AssetStatusRecord} from '@/api-types/assets'
import type {BluetoothState, ScanResult} from '@/platform/bluetooth.types'

import {pastChanges} from './activityFeed'
import {settleKeypad} from './seed/keypads'
import {createData, type Data, type SeedOptions} from './seed/seed'
import {Topics} from './topics'

export type RecordedRequest = {
  method: string
  path: string
  query: Record<string, string | string[]>
  headers: Record<string, string | string[] | undefined>
  body: unknown
  /** Absent while the answer is on its way, and for good when the connection was dropped. */
  status?: number
}

/** What the app told an outside service: analytics, logs, messaging, push … */
export type ServiceCall = {service: string; operation: string; arguments: unknown}

export type Fault = {
  /** Answers with this status and body in place of the route, which does not run. */
  status?: number
  body?: unknown
  headers?: Record<string, string>
  /** A gateway's web page answers in place of the route, with status 200 unless `status` says otherwise. */
  page?: boolean
  /** Waits before anything else happens. */
  delayMs?: number
  /** Half of the answer arrives, and then nothing more, though the connection stays open. */
  stall?: boolean
  /** Cuts the connection: before the route has run, or after it when only the answer gets lost. */
  drop?: 'request' | 'answer'
  /** How many requests it meets; the next one unless given. */
  times?: number | 'all'
}

const defaultSettings = {
  tokenLifetimeSeconds: 3600,
  /** Refuses a refresh token that was used before, and from then on its whole session, as a strict provider does. */
  refuseUsedRefreshTokens: false,
  /** Claims that new tokens lack: "cv_user_id", "email" … */
  withheldClaims: [] as string[],
  /** Fields that every answer holds as null, as servers do that don't know a value. */
  nullFields: [] as string[],
  flags: {
    'ambrel-show-wo-originator-user': true,
    'enable-wo-subscriptions-branch-create-wo': true,
    AmbrelEditAssetV2: true,
    AmbrelEnableAccountSettings: true,
  } as Record<string, unknown>,
  updates: {running: null, pending: null, latest: null} as Record<
    'running' | 'pending' | 'latest',
    {appVersion: string; label: string} | null
  >,
  storeVersion: {isNeeded: false, storeUrl: ''},
  /** The device's push subscription; null: the push service has given none yet. */
  pushSubscriptionId: 'local-device' as string | null,
  /** Of the device. */
  bluetooth: 'PoweredOn' as BluetoothState,
}

export type Settings = typeof defaultSettings

/**
 * "POST /work-orders", with ":id" for one part of a path and "*" for anything. Behind the path of a GraphQL service may
 * stand the name of one operation.
 */
export function routeMatcher(route: string) {
  const [method, path, operation] = route.split(' ')
  const pattern = path
    .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
    .replace(/\*/g, '.*')
    .replace(/:\w+/g, '[^/]+')
  const paths = new RegExp(`^${pattern}$`)
  return (request: {method: string; path: string; body?: unknown}) =>
    (method === '*' || method === request.method) &&
    paths.test(request.path) &&
    (!operation || operation === (request.body as {operationName?: string}).operationName)
}

/** One running platform: its data, its switches, and what was asked of it. */
export class Platform {
  /** Known once it listens. */
  url = ''
  data!: Data
  settings: Settings = structuredClone(defaultSettings)
  requests: RecordedRequest[] = []
  serviceCalls: ServiceCall[] = []
  topics = new Topics()
  /** What the device's Bluetooth tells the app. */
  air = new EventEmitter<{message: [{state: BluetoothState} | {results: ScanResult[]}]}>()
  private faults: {route: string; matches: ReturnType<typeof routeMatcher>; fault: Fault; left: number}[] = []

  /** Fresh data and settings, no faults, nothing recorded. Tokens stay valid. */
  reset(options?: SeedOptions) {
    this.data = createData(this.url, options)
    this.settings = structuredClone(defaultSettings)
    this.requests = []
    this.serviceCalls = []
    this.faults = []
    this.topics.restart('activity-feed', pastChanges(this.data))
  }

  set(settings: Partial<Settings>) {
    Object.assign(this.settings, settings)
    if (settings.bluetooth) this.air.emit('message', {state: settings.bluetooth})
  }

  /**
   * What a machine's tracker tells. It is kept, and goes to whoever follows the machine. With its report the tracker
   * fetches what is new for the keypad.
   */
  report(assetId: number, changes: Partial<AssetStatusRecord>) {
    const status = Object.assign(this.data.statuses.get(assetId)!, changes, {
      last_checkin_timestamp: new Date().toISOString(),
    })
    this.data.assets.get(assetId)!.location = status.location
    settleKeypad(this.data.keypads, assetId)
    this.topics.publish('asset-statuses', status)
  }

  /** The device hears these advertisements; unless given, one of every tag nearby. */
  advertise(results: ScanResult[] = this.data.bluetoothTags.map(({advertisement}) => advertisement)) {
    this.air.emit('message', {results})
  }

  /** Faults of one route are used up in the order in which they were given. */
  fail(route: string, fault: Fault) {
    const {times = 1} = fault
    this.faults.push({
      route,
      matches: routeMatcher(route),
      fault,
      left: times === 'all' ? Infinity : times,
    })
  }

  /** Lets the route, or all routes, work again. */
  heal(route?: string) {
    this.faults = route ? this.faults.filter(entry => entry.route !== route) : []
  }

  takeFault(request: RecordedRequest) {
    const entry = this.faults.find(candidate => candidate.matches(request))
    if (entry && --entry.left <= 0) this.faults.splice(this.faults.indexOf(entry), 1)
    return entry?.fault
  }

  requestsTo(route: string) {
    return this.requests.filter(routeMatcher(route))
  }

  callsTo(service: string) {
    return this.serviceCalls.filter(call => call.service === service)
  }
}
