import {readFileSync} from 'node:fs'
import {createContext, runInContext} from 'node:vm'

import type {Report} from './fake'

/** The global scope of an app, with whatever it puts there itself. */
export type Realm = typeof globalThis & Record<string, any>

export type Engine = {
  realm: Realm
  run(file: string): void
  /** Runs a callback of the app's. A phone reports what nobody in there has caught, and goes on. */
  call<Values extends unknown[]>(callback: (...values: Values) => void, ...values: Values): void
  /** Nothing that the app waits for happens any more. */
  stop(): void
}

/** What Node's engine has, and a phone's lacks. React Native brings a console of its own. */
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
 * A JavaScript engine as a phone's app has it: with the language and a few functions, and nothing of Node or of a
 * browser. A call of `document` or `Buffer` fails here as it would there.
 */
export function createEngine(report: Report): Engine {
  const context = createContext()
  const realm: Realm = runInContext('globalThis', context)
  LACKING.forEach(name => Reflect.deleteProperty(realm, name))
  LACKING_IN_INTL.forEach(name => Reflect.deleteProperty(realm.Intl, name))

  // The errors of native modules are made outside, and yet they are errors.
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
      // Without the address that it was made for, its errors name the file.
      const code = readFileSync(file, 'utf8').replace(/^\/\/# source.*/gm, '')
      runInContext(code, context, {filename: file})
    },
    stop() {
      isStopped = true
    },
  }
}
