import type {FastifyInstance} from 'fastify'

import type {Platform} from '../platform'

/** Simulates outside services for the browser build, and records the calls to them. These routes need no token. */
export function deviceRoutes(app: FastifyInstance, platform: Platform) {
  app.get('/flags', () => platform.settings.flags)
  app.get('/updates', () => platform.settings.updates)
  app.get('/store-version', () => platform.settings.storeVersion)
  app.get('/push/subscription', () => ({id: platform.settings.pushSubscriptionId ?? undefined}))

  app.post<{Params: {service: string}; Body: {operation: string; arguments: unknown}}>(
    '/recorder/:service',
    ({params: {service}, body}, reply) => {
      platform.serviceCalls.push({service, operation: body.operation, arguments: body.arguments})
      return reply.code(204).send()
    },
  )
}
