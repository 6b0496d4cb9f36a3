import {randomUUID} from 'node:crypto'

import type {Device} from '../device'

const done = async () => {}

/** Fakes the log service. It only stores the trace ids of requests. */
export const logModules = ({tell, traces}: Device) => ({
  DdLogs: {error: done},
  DdRum: {
    addAction: done,
    addError: done,
    startResource: async (_key: string, _method: string, _url: string, context: Record<string, string>) =>
      void traces.add(context['_dd.trace_id']),
    startView: done,
    stopResource: done,
    stopView: done,
  },
  DdSdk: {
    initialize: async () => tell('RUMSessionStarted', randomUUID()),
    clearUserInfo: done,
    sendTelemetryLog: done,
    setUserInfo: done,
  },
})
