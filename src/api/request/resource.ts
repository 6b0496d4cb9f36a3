import {Kernel, type RequestOptions} from './Kernel'
import {toRequest, type Args, type Id, type RequestSettings, type Route} from './route'
import {required, type ApiResponse} from './send'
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
 * Makes the functions that send the requests of a resource. Each request is a row in a table:
 *
 *     fetchNote: get('/work-orders/{id}/notes/{noteId}', 200, 'note', required<WorkOrderNote>)
 *
 * A row names the method and the path, the status that means success, the event that tells of the success, and a
 * function that takes the payload of this event from the answer. The payload is in a field with the name of the event.
 * Callers pass the arguments that the path names, then the body, then `RequestSettings`.
 *
 * A path can contain:
 *
 * - `{end%}`: an argument that gets percent-encoded
 * - `{userId?}`, `{companyId?}`: an argument that may be empty, and then means the signed-in user or their company
 * - `{me}`, `{myCompany}`: always the signed-in user or their company
 * - `{q}`: the query, made from `search`
 * - fields at its end, as in "/share/location {asset_id, phone}": arguments that make the body
 *
 * For a request that fits no path, the row has a function that makes the request from its arguments.
 */
export function resource<Rows extends Record<string, Sendable | Publishable>>(rows: Rows) {
  return {
    /** Functions that send a request and resolve with the plain answer, whatever its status. */
    endpoints: {...Kernel, ...column(rows, 'send')} as Endpoints<Rows>,
    /** Functions that send a request and return the stream of its events at once. */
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

export {required}
export type {Id, RequestSettings}

/**
 * Returns the content of an answer as it is, even if it is empty. If a request must return a record, use `required`
 * instead: then an empty answer is a failure.
 */
export const optional = <Content>(content: Content) => content

/**
 * The status that means success. "default" means any status that is no error and has no event of its own. "any" means
 * every status, even that of an error: some old requests use it, new ones shouldn't.
 */
type Success = number | readonly number[] | 'default' | 'any'

type RowOptions<Key> = {
  /** The field of the event that holds the payload, if it hasn't the name of the event. */
  key?: Key
  /** Only these fields of the body are sent. */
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
/** A POST that only reads: its question is too long for an address. */
export const search = method<[question?: object, settings?: RequestSettings]>('post', false)

/**
 * Makes a row for a request whose event doesn't depend on the status alone. `judge` returns the event, null if there is
 * no event, or undefined for the usual event of the status.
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

/** Makes the event of a request that got no answer. `failure` is what the request has rejected with. */
type FailureForm = (failure: Rejection) => FailureEvent | undefined

const fatalError: FailureForm = failure => ({name: 'fatalError', fatalError: failure?.content})
const plainError: FailureForm = () => ({name: 'error'})

/** Makes the last column of a row. It says which event the request publishes if no answer comes. */
const orElse = (fails: FailureForm) => ({fails})
export const elseFatalError = orElse(fatalError)
export const elseCause = orElse(failure => ({name: 'fatalError', fatalError: failure}))
/** For requests whose error message `FetchWrapper` shows to the user. */
export const elseCauseInToast = orElse(failure => ({name: 'fatalError', error: failure}))
export const elseStatus = orElse(failure => ({
  name: 'error',
  status: failure?.status ?? null,
  error: failure?.content,
  message: failure?.data?.message,
}))
export const elseFailed = orElse(() => ({name: 'failed'}))
export const elseNothing = orElse(() => undefined)

/** Makes a function that sends a request and returns its events: "starting", one outcome at most, then "complete". */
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
