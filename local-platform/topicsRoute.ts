import type {FastifyInstance} from 'fastify'

import {authenticate} from './access'
import type {Platform} from './platform'

/** Answers GET /topics/{topic}?stream=…&options={…} with server-sent events. */
export function topicsRoute(app: FastifyInstance, platform: Platform) {
  app.get<{Params: {topic: string}; Querystring: {options?: string}}>('/topics/:topic', (request, reply) => {
    const {expiresAt} = authenticate(request, platform)
    const options = JSON.parse(request.query.options ?? '{}')
    const lastEventId = request.headers['last-event-id']

    reply.hijack()
    const {raw} = reply
    raw.writeHead(200, {
      ...(reply.getHeaders() as Record<string, string>),
      'content-type': 'text/event-stream',
      'cache-control': 'no-store',
    })
    const unsubscribe = platform.topics.subscribe(request.params.topic, options, lastEventId?.toString(), {
      write: text => void raw.write(text),
      end: () => raw.destroy(),
    })
    // The stream ends when the token of its request expires.
    const expiry = setTimeout(() => raw.end(), expiresAt - Date.now())
    const heartbeat = setInterval(() => raw.write(':\n\n'), 15_000)
    raw.on('close', () => {
      unsubscribe()
      clearTimeout(expiry)
      clearInterval(heartbeat)
    })
  })
}
