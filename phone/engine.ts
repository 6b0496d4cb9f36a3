import {readFileSync} from 'node:fs'
import {createContext, runInContext} from 'node:vm'

import type {Report} from './fake'

/** The global scope of the app. The app adds its own values to it. */
export type Realm = typeof globalThis & Record<string, any>

export type Engine = {
  realm: Realm
  run(file: string): void
  /** Runs a callback of the app. If it throws, the error is reported and the app continues, as on a phone. */
  call<Values extends unknown[]>(callback: (...values: Values) => void, ...values: Values): void
  /** Stops the app: its timers and callbacks don't run any more. */
  stop(): void
}

/** Globals that exist in Node, but not in the JavaScript engine of phones. React Native adds its own `console`. */
const LACKING = ['console', 'WebAssembly', 'Atomics', 'SharedArrayBuffer']
const LACKING_IN_INTL = [
  'ListFormat',
  'RelativeTimeFormat',
  'PluralRules',
  'Segmenter',
  'DisplayNames',
  'Locale',
]

/**
 * Creates a JavaScript engine like the one on phones. It has the language itself and a few functions, but nothing from
 * Node or browsers. So if the app uses `document` or `Buffer`, it fails here as it would on a phone.
 */
export function createEngine(report: Report): Engine {
  const context = createContext()
  const realm: Realm = runInContext('globalThis', context)
  LACKING.forEach(name => Reflect.deleteProperty(realm, name))
  LACKING_IN_INTL.forEach(name => Reflect.deleteProperty(realm.Intl, name))

  // Native modules create their errors outside of this engine. With this, `instanceof Error` is true for them.
  const hasInstance = Function.prototype[Symbol.hasInstance]
  Object.defineProperty(realm.Error, Symbol.hasInstance, {
    value(this: () => void, error: unknown) {
      return hasInstance.call(this, error) || (this === realm.Error && error instanceof Error)
    },
  })

  let isStopped = false
  const call: Engine['call'] = (callback, ...values) => {
    if (isStopped) return
    try {
      callback(...values)
    } catch (error) {
      report(String((error as Error).stack ?? error))
    }
  }
  type Callback = (...values: unknown[]) => void
  const later = (callback: Callback, ms?: number, ...values: unknown[]) =>
    Number(setTimeout(() => call(callback, ...values), ms))
  const again = (callback: Callback, ms?: number, ...values: unknown[]) => {
    const timer = setInterval(() => (isStopped ? clearInterval(timer) : call(callback, ...values)), ms)
    return Number(timer)
  }

  Object.assign(realm, {
    global: realm,
    setTimeout: later,
    setInterval: again,
    clearTimeout: (id: number) => clearTimeout(id),
    clearInterval: (id: number) => clearInterval(id),
    requestAnimationFrame: (draw: Callback) => later(() => draw(performance.now()), 16),
    cancelAnimationFrame: (id: number) => clearTimeout(id),
    nativePerformanceNow: () => performance.now(),
    nativeLoggingHook() {},
    TextEncoder,
    atob,
    btoa,
    HermesInternal: {
      hasPromise: () => true,
      hasES6Class: () => true,
      useEngineQueue: () => true,
      getRuntimeProperties: () => ({}),
    },
  })

  return {
    realm,
    call,
    run(file) {
      // Removes the comment with the bundle's address, so that errors name the file instead.
      const code = readFileSync(file, 'utf8').replace(/^\/\/# source.*/gm, '')
      runInContext(code, context, {filename: file})
    },
    stop() {
      isStopped = true
    },
  }
}
