import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {newPayload, qs, type RequestOptions} from './Kernel'

/** Makes the address and the body of a request from the path in its row. `resource` explains what paths can contain. */

export type Id = number | string

export type RequestSettings = {
  search?: object | null
  /** Usually a field mask: `{'X-Fields': XFieldsMasks.assets.picker}`. */
  headers?: Record<string, string>
  defaultContent?: boolean
}

type Request = Omit<RequestOptions, 'method'>

export type Route = string | ((...args: any[]) => Request)

type PathArgs<Path> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name extends 'me' | 'myCompany' | 'q'
    ? PathArgs<Rest>
    : Name extends `${string}?`
      ? [id?: Id | null, ...PathArgs<Rest>]
      : [id: Id, ...PathArgs<Rest>]
  : []

type FieldArgs<Fields> = Fields extends `${string}, ${infer Rest}`
  ? [field: unknown, ...FieldArgs<Rest>]
  : [field: unknown]

export type Args<From extends Route, Rest extends unknown[]> = From extends (...args: infer Own) => unknown
  ? Own
  : From extends `${infer Path} {${infer Fields}}`
    ? [...PathArgs<Path>, ...FieldArgs<Fields>, settings?: RequestSettings]
    : [...PathArgs<From>, ...Rest]

export function toRequest(
  route: Route,
  args: unknown[],
  hasBody: boolean,
  only?: readonly string[],
): Request {
  if (typeof route === 'function') return route(...args)
  const [path, fields] = route.split(/ {(.+)}$/)
  const rest = [...args]

  const address = path.replace(/\{(\w+)([?%]?)\}/g, (slot, name, mark) => {
    if (name === 'q') return slot
    if (name === 'me') return `${KernelAuthentication.getUserId()}`
    if (name === 'myCompany') return `${KernelAuthentication.getCompanyId()}`
    const value = rest.shift() ?? ''
    if (mark === '%') return encodeURIComponent(`${value}`)
    if (value || mark !== '?') return `${value}`
    return `${name === 'userId' ? KernelAuthentication.getUserId() : KernelAuthentication.getCompanyId()}`
  })

  function takeBody() {
    if (fields) return Object.fromEntries(fields.split(', ').map(name => [name, rest.shift()]))
    return only ? newPayload(rest.shift() as object, only) : rest.shift()
  }
  const body = hasBody ? {body: takeBody()} : {}
  const {search, ...settings} = (rest[0] ?? {}) as RequestSettings
  return {...body, ...settings, url: address.replace('{q}', () => qs(search))}
}
