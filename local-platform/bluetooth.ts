import type {FastifyInstance} from 'fastify'
import {WebSocketServer} from 'ws'

import type {Platform} from './platform'

/** Simulates a phone's Bluetooth for the browser build: sends its state, and then each received advertisement. */
export function bluetooth(app: FastifyInstance, platform: Platform) {
  const sockets = new WebSocketServer({noServer: true})
  const tell = (message: object) => sockets.clients.forEach(client => client.send(JSON.stringify(message)))
  platform.air.on('message', tell)

  app.server.on('upgrade', (request, socket, head) => {
    if (request.url !== '/bluetooth') return
    sockets.handleUpgrade(request, socket, head, connection =>
      connection.send(JSON.stringify({state: platform.settings.bluetooth})),
    )
  })
  app.addHook('preClose', async () => sockets.clients.forEach(client => client.terminate()))
}
