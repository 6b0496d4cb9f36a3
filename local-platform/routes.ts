import type {Platform} from './platform'
import type {Data, Person} from './seed/seed'

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

/** One request as its route sees it. */
export type Call = {
  platform: Platform
  data: Data
  /** Who asks. Nobody gets this far without a valid token. */
  user: Person
  params: Record<string, string>
  query: URLSearchParams
  body: any
}

/**
 * The routes of a resource: "GET /assets/:id" and what it does. What a route returns is answered with
 * status 200; `answer` chooses another one, `refuse` ends the request with an error.
 */
export type Routes = Record<`${Method} /${string}`, (call: Call) => unknown>

export class Answer {
  constructor(
    readonly status: number,
    readonly content?: unknown,
  ) {}
}

export const answer = (status: number, content?: unknown) => new Answer(status, content)

export class Refusal extends Error {
  constructor(
    readonly statusCode: number,
    message: string,
  ) {
    super(message)
  }
}

export function refuse(status: number, message: string): never {
  throw new Refusal(status, message)
}

/** The record, or a 404 that says what was not found. */
export function found<T>(record: T | undefined | null, name: string): T {
  return record ?? refuse(404, `${name} not found.`)
}

/** Every value of a repeated query parameter, as numbers. */
export const numbers = (query: URLSearchParams, name: string) => query.getAll(name).map(Number)
