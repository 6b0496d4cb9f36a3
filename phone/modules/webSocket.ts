import WebSocket from 'ws'

import type {Device} from '../device'

/** Fakes the native part of WebSockets, over which the app receives live changes. */
export function webSocketModule({tell}: Device) {
  const sockets = new Map<number, WebSocket>()
  return {
    connect(address: string, protocols: string[] | null, _options: object, id: number) {
      const socket = new WebSocket(address, protocols ?? [])
      sockets.set(id, socket)
      socket.on('open', () => tell('websocketOpen', {id, protocol: socket.protocol}))
      socket.on('message', data => tell('websocketMessage', {id, type: 'text', data: String(data)}))
      socket.on('close', (code, reason) => tell('websocketClosed', {id, code, reason: String(reason)}))
      socket.on('error', ({message}) => tell('websocketFailed', {id, message}))
    },
    send: (text: string, id: number) => sockets.get(id)?.send(text),
    close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
  }
}
