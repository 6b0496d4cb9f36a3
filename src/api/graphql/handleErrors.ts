import {CombinedGraphQLErrors, ServerError, ServerParseError} from '@apollo/client/errors'

import {ApiError} from '@/api/request/ApiError'

type GraphQLFault = {message: string; extensions?: Record<string, unknown>}

type Failure = {
  graphQLErrors?: readonly GraphQLFault[]
  /** The request failed, or was answered with an HTTP error. */
  networkError?: {statusCode?: number; result?: {message?: unknown; errors?: GraphQLFault[]}}
}
export type ErrorReport = Failure & {operation?: unknown}

function parse(text: string) {
  try {
    return JSON.parse(text) ?? undefined
  } catch {
    return undefined
  }
}

/** Reads the details of a failure of the client. */
export function readFailure(error: unknown): Failure {
  if (CombinedGraphQLErrors.is(error)) return {graphQLErrors: error.errors}
  if (ServerError.is(error) || ServerParseError.is(error))
    return {networkError: {statusCode: error.statusCode, result: parse(error.bodyText)}}
  return {networkError: {}}
}

function networkMessage({statusCode, result}: NonNullable<ErrorReport['networkError']>) {
  if (statusCode === 401) return 'You are not logged in. Please log in and try again.'
  if (statusCode === 500 && result?.message) return `${result.message} Please try again shortly.`
  return `NE${statusCode ?? '000'}: An error has occurred. Please try again.`
}

function graphQLMessage(fault: GraphQLFault | undefined) {
  switch (fault?.extensions?.status_code) {
    case 403:
      return 'You do not have permission to do that.'
    case 404:
      return 'Resource not found!'
    case 409:
      return fault!.message
    default:
      return 'An error occurred. Please try again.'
  }
}

/** Adds the text for the user to the report of a failed operation. */
export const handleErrors = ({operation, graphQLErrors, networkError}: ErrorReport) => ({
  message: networkError ? networkMessage(networkError) : graphQLMessage(graphQLErrors?.[0]),
  operation,
  graphQLErrors,
})

/** Turns the failure of an operation into an `ApiError`, as other requests have it, with a text for the user. */
export function toApiError(error: unknown) {
  const failure = readFailure(error)
  const {networkError, graphQLErrors = networkError?.result?.errors ?? []} = failure
  const reason = graphQLErrors.map(({message}) => message).join(' ')
  const status = networkError?.statusCode ?? Number(graphQLErrors[0]?.extensions?.status_code ?? 0)
  const hasAnswer = networkError?.statusCode !== undefined || graphQLErrors.length > 0
  const message = hasAnswer ? handleErrors(failure).message : 'The server did not answer. Please try again.'
  return new ApiError(reason || message, status, reason || undefined)
}
