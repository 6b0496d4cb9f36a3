type GraphQLFault = {message: string; extensions?: Record<string, unknown>}

export type ErrorReport = {
  operation: unknown
  graphQLErrors?: readonly GraphQLFault[]
  /** The request failed, or was answered with an HTTP error. */
  networkError?: {statusCode?: number; result?: {message?: unknown}}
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

/** What a failed operation means to the user. */
export const handleErrors = ({operation, graphQLErrors, networkError}: ErrorReport) => ({
  message: networkError ? networkMessage(networkError) : graphQLMessage(graphQLErrors?.[0]),
  operation,
  graphQLErrors,
})
