import type {
  NativeRequest as Request,
  NativeRequestInit,
  NativeResponse as Response,
} from 'expo/build/winter/fetch/NativeRequest'

import type {Realm} from '../engine'
import {SharedObject} from './expoClasses'

/** Fakes the native classes that the app's `fetch` uses. They send the requests with Node's `fetch`. */
export function fetchModule({Uint8Array: Bytes}: Realm) {
  class NativeResponse extends SharedObject implements Partial<Response> {
    answer!: globalThis.Response

    get status() {
      return this.answer.status
    }
    get statusText() {
      return this.answer.statusText
    }
    get url() {
      return this.answer.url
    }
    get redirected() {
      return this.answer.redirected
    }
    get _rawHeaders() {
      return [...this.answer.headers]
    }
    text() {
      return this.answer.text()
    }
    async arrayBuffer() {
      return new Bytes(await this.answer.arrayBuffer()).buffer
    }
    async startStreaming() {
      void this.stream()
      return null
    }
    private async stream() {
      try {
        const reader = this.answer.body!.getReader()
        for (let part = await reader.read(); !part.done; part = await reader.read())
          this.emit('didReceiveResponseData', new Bytes(part.value))
        this.emit('didComplete')
      } catch (error) {
        this.emit('didFailWithError', String(error))
      }
    }
  }

  class NativeRequest extends SharedObject implements Partial<Request> {
    private readonly aborter = new AbortController()

    constructor(private readonly response: NativeResponse) {
      super()
    }
    async start(url: string, {method, headers}: NativeRequestInit, body: Uint8Array | null) {
      const {signal} = this.aborter
      this.response.answer = await fetch(url, {method, headers, body: body && Buffer.from(body), signal})
      return this.response as never
    }
    cancel() {
      this.aborter.abort()
    }
  }
  return {NativeRequest, NativeResponse}
}
