import type {Platform} from './platform'
import type {Data, Person} from './seed/seed'

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

/** What a route gets to know about a request. */
export type Call = {
  platform: Platform
  data: Data
  /** The user who sends the request. The token has already been checked. */
  user: Person
  params: Record<string, string>
  query: URLSearchParams
  body: any
}

/**
 * The routes of a resource, each with its function. The returned value is sent with status 200. To send another status,
 * return `answer(…)`. To answer with an error, call `refuse(…)`.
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

/** Returns the record. If there is none, answers 404 with a message that contains `name`. */
export function found<T>(record: T | undefined | null, name: string): T {
  return record ?? refuse(404, `${name} not found.`)
}

/** Returns all values of a repeated query parameter as numbers. */
export const numbers = (query: URLSearchParams, name: string) => query.getAll(name).map(Number)
