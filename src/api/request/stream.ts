import {logError} from '@/platform/logError'

import type {ApiResponse} from './send'

type NamedEvent = {name: string}

const ERROR_NAMES = {
  400: 'badRequest',
  401: 'unauthorized',
  403: 'forbidden',
  404: 'notFound',
  409: 'conflict',
  500: 'serverError',
  502: 'badGateway',
  503: 'serviceUnavailable',
  504: 'gatewayTimeout',
} as const

type ErrorName = (typeof ERROR_NAMES)[keyof typeof ERROR_NAMES] | 'error'

export type FailureEvent = {
  /** "fatalError" means that no answer came. A few older requests call this "error" or "failed". */
  name: ErrorName | 'fatalError' | 'failed'
  status?: number | null
  /** The server's answer, or the error if no answer came. */
  error?: {message?: unknown}
  headers?: Record<string, string>
  fatalError?: unknown
  message?: unknown
}

type CreatedEvent = {name: 'created'} & ApiResponse

type CommonEvent = {name: 'starting'} | {name: 'complete'} | CreatedEvent | FailureEvent

/** The events that a subscriber gets: first "starting", then one outcome at most, then "complete". */
export type PublisherEvent<Success extends NamedEvent = never> =
  Success | Exclude<CommonEvent, {name: Success['name']}>

const NO_FAILURES = ['starting', 'complete', 'completed']

/** Whether an event tells of a failure. `expected` is the name of the event that tells of success. */
export const hasError = <Event extends {name: string}>(
  event: Event,
  expected = '',
): event is Event & FailureEvent => event.name !== expected && !NO_FAILURES.includes(event.name)

/** The events of one request. A late subscriber receives the earlier ones first. */
export type RequestStream<Event> = {
  subscribe(listener: (event: Event) => void): {unsubscribe(): void}
  /** Whether the user is told of a failure even if the server gives no reason. True for requests that change data. */
  readonly isNeverSilent: boolean
}

export type RequestEmitter<Event> = RequestStream<Event> & {
  push(event: Event | string): void
  end(): void
}

/** Publishes one event. For an event without any content, the name is enough. */
export type Publish<Event = any> = (event: Event | string) => void

export function Emitter<Event extends NamedEvent = any>(isNeverSilent = false): RequestEmitter<Event> {
  const events: Event[] = []
  const subscribers = new Set<{listener: (event: Event) => void}>()
  let hasEnded = false
  return {
    isNeverSilent,
    push(event) {
      if (hasEnded) return
      const record = typeof event === 'string' ? ({name: event} as Event) : event
      events.push(record)
      subscribers.forEach(({listener}) => deliver(listener, record))
    },
    end() {
      hasEnded = true
      subscribers.clear()
    },
    subscribe(listener) {
      const subscriber = {listener}
      events.forEach(event => deliver(listener, event))
      if (!hasEnded) subscribers.add(subscriber)
      return {unsubscribe: () => void subscribers.delete(subscriber)}
    },
  }
}

/**
 * Passes an event to a subscriber. If a subscriber throws, the others must still get the event, and "complete" must
 * still come: the busy overlay stays until then.
 */
function deliver<Event extends NamedEvent>(listener: (event: Event) => void, event: Event) {
  try {
    listener(event)
  } catch (error) {
    logError('RequestStream', {error, context: {event: event.name}})
  }
}

export const createPublisher =
  <Event>(stream: RequestEmitter<Event>): Publish<Event> =>
  event =>
    stream.push(event)

/** Returns the stream without the functions that publish: callers only listen. */
export const normalizer = <Event>({
  subscribe,
  isNeverSilent,
}: RequestEmitter<Event>): RequestStream<Event> => ({
  subscribe,
  isNeverSilent,
})

export function completer(stream: {end(): void}, publish: Publish) {
  publish('complete')
  stream.end()
}

export const Api = {Emitter, normalizer, createPublisher, completer}

export default Emitter

type ResponseMap = Partial<
  Record<number | 'default' | 'error', (response: ApiResponse, publish: Publish) => void>
>

export const errorHandler = (
  name: string,
  {status, content, headers}: Partial<ApiResponse> = {},
  publish: Publish,
) => publish({name, status, error: content, headers})

export const getDefaultResponses = (): ResponseMap => ({
  201: (response, publish) => publish({name: 'created', ...response}),
  ...Object.fromEntries(
    Object.entries(ERROR_NAMES).map(([status, name]) => [
      status,
      (response: ApiResponse, publish: Publish) => errorHandler(name, response, publish),
    ]),
  ),
  error: (response, publish) => errorHandler('error', response, publish),
  default: () => {},
})

/** Publishes the event of an answer, and ends the stream. What `map` says of a status replaces the usual event. */
export function responseHandler({
  map,
  response,
  publisher,
  emitter,
}: {
  map?: ResponseMap
  response: ApiResponse
  publisher: Publish
  emitter: {end(): void}
}) {
  const handlers = {...getDefaultResponses(), ...map}
  const handle =
    handlers[response.status] ?? (/^[45]\d/.test(String(response.status)) ? handlers.error : handlers.default)
  handle?.(response, publisher)
  completer(emitter, publisher)
}
