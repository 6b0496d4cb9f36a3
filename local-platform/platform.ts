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
  /** Missing until the answer has been sent. Stays missing if the connection was cut. */
  status?: number
}

/** A call that the app has sent to an outside service: analytics, logs, messaging, push … */
export type ServiceCall = {service: string; operation: string; arguments: unknown}

export type Fault = {
  /** Answers with this status, body and headers. The route doesn't run. */
  status?: number
  body?: unknown
  headers?: Record<string, string>
  /** Answers with a web page, as guest networks do. The route doesn't run. The default status is 200. */
  page?: boolean
  /** Waits before anything else happens. */
  delayMs?: number
  /** Sends half of the answer and then nothing more, while the connection stays open. */
  stall?: boolean
  /** Cuts the connection. With 'request', the route doesn't run. With 'answer', only its answer gets lost. */
  drop?: 'request' | 'answer'
  /** How many requests fail. The default is 1. */
  times?: number | 'all'
}

const defaultSettings = {
  tokenLifetimeSeconds: 3600,
  /** If a refresh token is used twice, refuses it and all later tokens of its session, as a strict provider does. */
  refuseUsedRefreshTokens: false,
  /** Claims that are left out of new tokens: "cv_user_id", "email" … */
  withheldClaims: [] as string[],
  /** Fields that are null in every answer, as if the server didn't know their values. */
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
  /** The id of the phone's push subscription. Null if the push service has not created one yet. */
  pushSubscriptionId: 'local-device' as string | null,
  /** The state of the phone's Bluetooth. */
  bluetooth: 'PoweredOn' as BluetoothState,
}

export type Settings = typeof defaultSettings

/**
 * Makes a function that tells whether a request matches a route like "POST /work-orders". In a route, ":id" matches one
 * part of a path, and "*" matches anything. The name of a GraphQL operation may follow the path.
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

/** One running platform: its data, its switches, and the requests that it has received. */
export class Platform {
  /** Empty until the server listens. */
  url = ''
  data!: Data
  settings: Settings = structuredClone(defaultSettings)
  requests: RecordedRequest[] = []
  serviceCalls: ServiceCall[] = []
  topics = new Topics()
  /** Emits everything that the phone's Bluetooth tells the app. */
  air = new EventEmitter<{message: [{state: BluetoothState} | {results: ScanResult[]}]}>()
  private faults: {route: string; matches: ReturnType<typeof routeMatcher>; fault: Fault; left: number}[] = []

  /** Restores the original data and settings, and clears all faults and recorded requests. Tokens stay valid. */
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
   * Simulates a report of a machine's tracker. Stores the changes, and sends them to everybody who follows the machine.
   * When a tracker reports, it also updates the codes of the machine's keypad.
   */
  report(assetId: number, changes: Partial<AssetStatusRecord>) {
    const status = Object.assign(this.data.statuses.get(assetId)!, changes, {
      last_checkin_timestamp: new Date().toISOString(),
    })
    this.data.assets.get(assetId)!.location = status.location
    settleKeypad(this.data.keypads, assetId)
    this.topics.publish('asset-statuses', status)
  }

  /** Lets the phone receive these Bluetooth advertisements. By default, it receives one of every tag nearby. */
  advertise(results: ScanResult[] = this.data.bluetoothTags.map(({advertisement}) => advertisement)) {
    this.air.emit('message', {results})
  }

  /** Makes requests to this route fail. If a route has several faults, they happen in the order of these calls. */
  fail(route: string, fault: Fault) {
    const {times = 1} = fault
    this.faults.push({
      route,
      matches: routeMatcher(route),
      fault,
      left: times === 'all' ? Infinity : times,
    })
  }

  /** Ends the faults of this route, or of all routes if none is given. */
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
