import cors from '@fastify/cors'
import fastify, {type FastifyInstance} from 'fastify'
import {randomUUID} from 'node:crypto'
import type {AddressInfo} from 'node:net'
import {resolve} from 'node:path'
import {parse as parseForm} from 'node:querystring'
import {PassThrough} from 'node:stream'
import {setTimeout as wait} from 'node:timers/promises'
import {URL} from 'node:url'

import {authenticate, checkRights, findSession} from './access'
import {bluetooth} from './bluetooth'
import {controlRoutes} from './control'
import {type ExportedApp, exportedApp, sendPage, serveFiles} from './exportedApp'
import {maskAnswer, parseFieldMask} from './fieldMask'
import {fleet} from './graphql/fleet'
import {graphqlService} from './graphql/graphqlService'
import {inventory} from './graphql/inventory'
import {identityProvider} from './identity/identityProvider'
import {mapTiles} from './map/mapTiles'
import {type Fault, Platform, type RecordedRequest} from './platform'
import {analyticsRoutes} from './resources/analytics'
import {assetRoutes} from './resources/assets'
import {catalogueRoutes} from './resources/catalogue'
import {companyRoutes} from './resources/companies'
import {deviceRoutes} from './resources/device'
import {keypadRoutes} from './resources/keypads'
import {payPeriodRoutes} from './resources/payPeriods'
import {rentalRoutes} from './resources/rentals'
import {taskListRoutes} from './resources/taskLists'
import {timeTrackingRoutes} from './resources/timeTracking'
import {trackerRoutes} from './resources/trackers'
import {fileServer, uploadRoutes} from './resources/uploads'
import {userRoutes} from './resources/users'
import {vehicleDecoder} from './resources/vehicles'
import {workOrderItemRoutes} from './resources/workOrderItems'
import {workOrderRoutes} from './resources/workOrders'
import {Answer, Refusal, type Routes} from './routes'
import {topicsRoute} from './topicsRoute'
import {moveMachines, REPORT_EVERY_MS} from './traffic'

declare module 'fastify' {
  interface FastifyRequest {
    record?: RecordedRequest
    fault?: Fault
  }
}

const RESOURCES: Routes[] = [
  analyticsRoutes,
  assetRoutes,
  catalogueRoutes,
  companyRoutes,
  keypadRoutes,
  payPeriodRoutes,
  rentalRoutes,
  taskListRoutes,
  timeTrackingRoutes,
  trackerRoutes,
  uploadRoutes,
  userRoutes,
  workOrderItemRoutes,
  workOrderRoutes,
]

/** Returns the settings that a build of the app needs to use the local platform at this address. */
export const buildKeys = (url: string) => ({
  LEVEL: '__DEV__',
  API_URL: url,
  CDN_URL: url,
  CONTRACTS_URL: url,
  UPLOAD_SIGNING_URL: url,
  QUORBEL_URL: url,
  AUTH0_DOMAIN: `${url}/identity`,
  AUTH0_CLIENT_ID: 'ambrel-local',
  ONE_SIGNAL_APP_ID: 'local',
  TOPICS_API_URL: `${url}/topics`,
  TOPICS_SSE_URL: `${url}/topics`,
  NHTSA_API_URL: url,
  LAUNCHDARKLY_MOBILE_KEY: 'local',
  DATADOG_APPLICATION_ID: 'local',
  DATADOG_CLIENT_TOKEN: 'local',
  LOCAL_PLATFORM_URL: url,
})

export type LocalPlatform = Platform & {close(): Promise<void>}

type Options = {
  /** 0 means any free port. */
  port: number
  /** The folder of an exported browser build. If given, the server also serves this build. */
  serveApp?: string
  /** Lets machines drive and tags send signals by themselves. Tests trigger both when they need it. */
  machinesMove?: boolean
}

export async function startLocalPlatform(options: Options): Promise<LocalPlatform> {
  const platform = new Platform()
  const app = fastify({forceCloseConnections: true, bodyLimit: 100_000_000})

  await app.register(cors, {
    methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
    exposedHeaders: ['request_id'],
    maxAge: 600,
  })
  readBodies(app)
  recordAndFail(app, platform)
  const exported = options.serveApp
    ? exportedApp(resolve(options.serveApp), () => buildKeys(platform.url))
    : undefined
  if (exported) serveFiles(app, exported)
  answerErrors(app, exported)

  bluetooth(app, platform)
  controlRoutes(app, platform)
  identityProvider(app, platform)
  deviceRoutes(app, platform)
  fileServer(app, platform)
  mapTiles(app, platform)
  topicsRoute(app, platform)
  vehicleDecoder(app)
  for (const service of [fleet, inventory])
    graphqlService(app, platform, service, authorization => findSession(platform, authorization)?.user)
  RESOURCES.forEach(routes => resourceRoutes(app, platform, routes))

  await app.listen({port: options.port, host: '127.0.0.1'})
  platform.url = `http://127.0.0.1:${(app.server.address() as AddressInfo).port}`
  platform.reset()
  function liveOn() {
    moveMachines(platform)
    platform.advertise()
  }
  const traffic = options.machinesMove && setInterval(liveOn, REPORT_EVERY_MS)
  return Object.assign(platform, {
    close() {
      if (traffic) clearInterval(traffic)
      return app.close()
    },
  })
}

/** Lets the server read JSON, forms and files. A request may name a content type and still have no body. */
function readBodies(app: FastifyInstance) {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser('application/json', {parseAs: 'string'}, (_, text, done) => {
    try {
      done(null, text === '' ? undefined : JSON.parse(String(text)))
    } catch {
      done(new Refusal(400, 'The request body is not JSON.'))
    }
  })
  app.addContentTypeParser('application/x-www-form-urlencoded', {parseAs: 'string'}, (_, text, done) =>
    done(null, {...parseForm(String(text))}),
  )
  app.addContentTypeParser('*', {parseAs: 'buffer'}, (_, content, done) => done(null, content))
}

/** The networks of hotels and airports answer every request with such a page until the user signs in to the network. */
const GATEWAY_PAGE = `
<!DOCTYPE html>
<html><head><title>Guest network</title></head><body>Please accept our terms to go online.</body></html>`

/** Returns a stream with the first half of the content. The stream never ends, so the client waits for the rest. */
function half(payload: unknown) {
  const isContent = (typeof payload === 'string' || Buffer.isBuffer(payload)) && payload.length > 0
  const content = Buffer.from(isContent ? payload : ' ')
  const stalled = new PassThrough()
  stalled.write(content.subarray(0, Math.ceil(content.length / 2)))
  return stalled
}

/** Requests that are not recorded. A single view of the map loads dozens of tiles, which no test checks. */
const UNRECORDED = /^\/(control|tiles)\//

function recordAndFail(app: FastifyInstance, platform: Platform) {
  app.addHook('onRequest', async (_, reply) => {
    reply.header('request_id', randomUUID())
  })

  app.addHook('preHandler', async (request, reply) => {
    const path = request.url.split('?')[0]
    if (UNRECORDED.test(path)) return
    const {method, headers, body} = request
    const query = request.query as RecordedRequest['query']
    request.record = {method, path, query, headers, body}
    platform.requests.push(request.record)

    const fault = (request.fault = platform.takeFault(request.record))
    if (fault?.delayMs) await wait(fault.delayMs)
    // If the client has given up on the request during the delay, the route doesn't run.
    if (request.raw.socket.destroyed) return reply.hijack()
    if (fault?.drop === 'request') {
      reply.hijack()
      request.raw.socket.destroy()
    } else if (fault?.page) {
      return reply
        .code(fault.status ?? 200)
        .type('text/html')
        .send(GATEWAY_PAGE)
    } else if (fault?.status) {
      return reply
        .code(fault.status)
        .headers(fault.headers ?? {})
        .send(fault.body)
    }
  })

  app.addHook('onSend', async (request, reply, payload) => {
    const {drop, stall} = request.fault ?? {}
    if (drop !== 'answer' && !stall) return payload
    reply.removeHeader('content-length')
    // An answer with status 204 has no content that could be cut in half.
    if (reply.statusCode === 204) reply.code(200)
    const start = half(payload)
    // Cuts the connection only after the answer has begun. Otherwise a browser would repeat the request by itself, even
    // if the request creates something.
    if (drop) start.once('data', () => setImmediate(() => request.raw.socket.destroy()))
    return start
  })

  app.addHook('onResponse', async (request, reply) => {
    if (request.record) request.record.status = reply.statusCode
  })
}

function answerErrors(app: FastifyInstance, exported?: ExportedApp) {
  app.setErrorHandler<Error & {statusCode?: number}>((error, request, reply) => {
    const {statusCode = 500, message} = error
    if (statusCode === 500) console.error(`${request.method} ${request.url}`, error)
    return reply.code(statusCode).send({message})
  })
  app.setNotFoundHandler((request, reply) => {
    if (exported && request.method === 'GET' && request.headers.accept?.includes('text/html'))
      return sendPage(reply, exported)
    return reply.code(404).send({message: `The local platform has no route ${request.method} ${request.url}`})
  })
}

function resourceRoutes(app: FastifyInstance, platform: Platform, routes: Routes) {
  for (const [route, run] of Object.entries(routes)) {
    const [method, url] = route.split(' ')
    app.route({
      method,
      url,
      handler: async (request, reply) => {
        const {user} = authenticate(request, platform)
        const params = request.params as Record<string, string>
        checkRights(route, user, params)
        const result = await run({
          platform,
          data: platform.data,
          user,
          params,
          query: new URL(request.url, platform.url).searchParams,
          body: request.body ?? {},
        })
        const {status, content} = result instanceof Answer ? result : new Answer(200, result)
        if (status === 204) return reply.code(204).send()

        const mask = request.headers['x-fields']
        const masked = mask ? maskAnswer(content, parseFieldMask(String(mask))) : content
        const {nullFields} = platform.settings
        const orNull = (field: string, value: unknown) => (nullFields.includes(field) ? null : value)
        return reply
          .code(status)
          .type('application/json')
          .send(JSON.stringify(masked ?? null, nullFields.length > 0 ? orNull : undefined))
      },
    })
  }
}
