import {the} from './answers'
import type {ApiResponse} from './httpClient'
import {Kernel, type RequestOptions} from './Kernel'
import {toRequest, type Args, type Id, type RequestSettings, type Route} from './route'
import {
  completer,
  createPublisher,
  Emitter,
  normalizer,
  responseHandler,
  type FailureEvent,
  type Publish,
  type PublisherEvent,
  type RequestStream,
} from './stream'

/**
 * The requests of a resource, as a table. A row says all there is to know of a request:
 *
 *     fetchNote: get('/work-orders/{id}/notes/{noteId}', 200, 'note', the<WorkOrderNote>)
 *
 * Its method and path, the status that means success, the event that tells of it, and what the event carries under
 * its own name. Callers pass the arguments that the path names, then the body, then `RequestSettings`.
 *
 * In a path, `{end%}` is an argument to be percent-encoded, `{userId?}` or `{companyId?}` one that may be
 * empty and then is the signed-in user's; `{me}` and `{myCompany}` always are, and `{q}` is the query made from
 * `search`. A path followed by fields, as in "/share/location {asset_id, phone}", takes these as arguments in
 * place of a body. A request that fits no path is a function of its arguments.
 */
export function resource<Rows extends Record<string, Sendable | Publishable>>(rows: Rows) {
  return {
    /** They yield the plain answer, whatever its status. */
    endpoints: {...Kernel, ...column(rows, 'send')} as Endpoints<Rows>,
    /** They yield the events of the request, at once. */
    publishers: column(rows, 'publish') as Publishers<Rows>,
  }
}

const column = (rows: Record<string, any>, name: string): object =>
  Object.fromEntries(Object.keys(rows).flatMap(key => (rows[key][name] ? [[key, rows[key][name]]] : [])))

type Endpoints<Rows extends Record<string, Sendable>> = typeof Kernel & {
  [Name in keyof Rows]: Rows[Name]['send']
}
type Publishers<Rows> = {
  [Name in keyof Rows as Rows[Name] extends Publishable ? Name : never]: Rows[Name] extends Publishable
    ? Rows[Name]['publish']
    : never
}
type Sendable = {send: (...args: any[]) => Promise<ApiResponse>; isChange: boolean}
type Publishable = Sendable & {publish: (...args: any[]) => RequestStream<any>}

export {the}
export type {Id, RequestSettings}

/** Passes on whatever came, be it nothing. A row for a record takes `the`: without it the request has failed. */
export const raw = <Content>(content: Content) => content

/**
 * Beside plain statuses: "default" is any that is no error and has no event of its own; "any" takes whatever comes for
 * a success, errors too. Some old requests do so. New ones shouldn't.
 */
type Success = number | readonly number[] | 'default' | 'any'

type RowOptions<Key> = {
  /** Where the event carries its payload, if not under its own name. */
  key?: Key
  /** The fields of the body that are sent. */
  only?: readonly string[]
  fails?: FailureForm
}

type Row<Arguments extends unknown[], Event extends {name: string}> = {
  isChange: boolean
  send: (...args: Arguments) => Promise<ApiResponse>
  publish: (...args: Arguments) => RequestStream<PublisherEvent<Event>>
}

type Method<Rest extends unknown[]> = {
  <From extends Route>(route: From): Omit<Row<Args<From, Rest>, never>, 'publish'>
  <From extends Route, Name extends string>(
    route: From,
    success: Success,
    event: Name,
    payload?: undefined,
    options?: RowOptions<never>,
  ): Row<Args<From, Rest>, {name: Name}>
  <From extends Route, Name extends string, Payload, Key extends string = Name>(
    route: From,
    success: Success,
    event: Name,
    payload: (content: any, args: any[]) => Payload,
    options?: RowOptions<Key>,
  ): Row<Args<From, Rest>, {name: Name} & Record<Key, Payload>>
}

function method<Rest extends unknown[]>(name: RequestOptions['method'], isChange: boolean) {
  const hasBody = name !== 'get' && name !== 'delete'

  function row(
    route: Route,
    success?: Success,
    event = '',
    payload?: (content: unknown, args: unknown[]) => unknown,
    {key = event, only, fails = success === 'any' ? plainError : fatalError}: RowOptions<string> = {},
  ) {
    const send = async (...args: unknown[]) =>
      Kernel.send({method: name, ...toRequest(route, args, hasBody, only)})
    if (success === undefined) return {isChange, send}

    const publish = publisher(send, isChange, fails, (response, publishEvent, emitter, args) => {
      const succeed = ({content}: ApiResponse) =>
        publishEvent(payload ? {name: event, [key]: payload(content, args)} : event)
      const statuses = success === 'any' ? [response.status] : [success].flat()
      const map = Object.fromEntries(statuses.map(status => [status, succeed]))
      responseHandler({map, response, publisher: publishEvent, emitter})
    })
    return {isChange, send, publish}
  }

  return row as Method<Rest>
}

export const get = method<[settings?: RequestSettings]>('get', false)
export const post = method<[body?: object, settings?: RequestSettings]>('post', true)
export const patch = method<[body?: object, settings?: RequestSettings]>('patch', true)
export const put = method<[body?: object, settings?: RequestSettings]>('put', true)
export const remove = method<[settings?: RequestSettings]>('delete', true)
/** A read whose question is too long for an address. */
export const search = method<[question?: object, settings?: RequestSettings]>('post', false)

/**
 * For a request whose event doesn't depend on the status alone. `judge` returns the event, null for none, or undefined for
 * the usual one of the status.
 */
export function judged<Arguments extends unknown[], Event extends {name: string}>(
  {isChange, send}: {isChange: boolean; send: (...args: Arguments) => Promise<ApiResponse>},
  judge: (response: ApiResponse, ...args: Arguments) => Event | null | undefined,
  {fails = plainError}: RowOptions<never> = {},
): Row<Arguments, Event> {
  const publish = publisher(send, isChange, fails, (response, publishEvent, emitter, args) => {
    const event = judge(response, ...args)
    if (event) publishEvent(event)
    else if (event === undefined) responseHandler({response, publisher: publishEvent, emitter})
  })
  return {isChange, send, publish}
}

type Rejection = {status?: number; content?: any; data?: {message?: unknown}; message?: string} | undefined

/** What a request without an answer publishes, made from its rejection. */
type FailureForm = (failure: Rejection) => FailureEvent | undefined

const fatalError: FailureForm = failure => ({name: 'fatalError', fatalError: failure?.content})
const plainError: FailureForm = () => ({name: 'error'})

/** Last column of a row whose request publishes something else when no answer came. */
const orElse = (fails: FailureForm) => ({fails})
export const elseFatalError = orElse(fatalError)
export const elseCause = orElse(failure => ({name: 'fatalError', fatalError: failure}))
/** `FetchWrapper` shows the words of the cause. */
export const elseCauseInToast = orElse(failure => ({name: 'fatalError', error: failure}))
export const elseStatus = orElse(failure => ({
  name: 'error',
  status: failure?.status ?? null,
  error: failure?.content,
  message: failure?.data?.message,
}))
export const elseFailed = orElse(() => ({name: 'failed'}))
export const elseNothing = orElse(() => undefined)

/** Every request runs this way: "starting", one outcome at most, "complete". */
function publisher<Arguments extends unknown[]>(
  send: (...args: Arguments) => Promise<ApiResponse>,
  isChange: boolean,
  fails: FailureForm,
  react: (response: ApiResponse, publish: Publish, emitter: {end(): void}, args: Arguments) => void,
) {
  return (...args: Arguments): RequestStream<any> => {
    const emitter = Emitter(isChange)
    const publish = createPublisher(emitter)

    async function run() {
      publish('starting')
      try {
        react(await send(...args), publish, emitter, args)
      } catch (failure) {
        const event = fails(failure as Rejection)
        if (event) publish(event)
      }
      completer(emitter, publish)
    }
    void run()
    return normalizer(emitter)
  }
}
