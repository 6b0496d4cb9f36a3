import type {FastifyInstance} from 'fastify'

import type {AssetStatusRecord} from '@/api-types/assets'
import type {ScanResult} from '@/platform/bluetooth.types'

import type {Fault, Platform, Settings} from './platform'
import {found} from './routes'
import type {SeedOptions} from './seed/seed'
import type {Message} from './topics'

/** Routes with which other processes can call the methods of `Platform`. The README lists them. */
export function controlRoutes(app: FastifyInstance, platform: Platform) {
  app.post<{Body: SeedOptions | undefined}>('/control/reset', ({body}) => {
    platform.reset(body ?? {})
    return {}
  })
  app.post<{Body: Fault & {route: string}}>('/control/fail', ({body: {route, ...fault}}) => {
    platform.fail(route, fault)
    return {}
  })
  app.post<{Body: {route?: string} | undefined}>('/control/heal', ({body}) => {
    platform.heal(body?.route)
    return {}
  })
  app.patch<{Body: Partial<Settings>}>('/control/settings', ({body}) => {
    platform.set(body)
    return platform.settings
  })
  app.post<{Body: {topic: string; message: Message}}>('/control/publish', ({body: {topic, message}}) => {
    platform.topics.publish(topic, message)
    return {}
  })
  app.post<{Body: Partial<AssetStatusRecord> & {asset_id: number}}>(
    '/control/report',
    ({body: {asset_id, ...changes}}) => {
      found(platform.data.statuses.get(asset_id), 'Tracker of this asset')
      platform.report(asset_id, changes)
      return {}
    },
  )
  app.post<{Body: {results?: ScanResult[]} | undefined}>('/control/advertise', ({body}) => {
    platform.advertise(body?.results)
    return {}
  })
  app.post('/control/disconnect', () => {
    platform.topics.disconnect()
    return {}
  })
  app.get<{Querystring: {route?: string}}>('/control/requests', ({query: {route}}) =>
    platform.requestsTo(route ?? '* *'),
  )
  app.get<{Querystring: {service?: string}}>('/control/calls', ({query: {service}}) =>
    service ? platform.callsTo(service) : platform.serviceCalls,
  )
}
