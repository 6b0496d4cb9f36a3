import {BuildConfig} from '@/config/BuildConfig'
import {logError} from '@/platform/logError'
import root from '@/store'
import {displayToast, FORBIDDEN} from '@/store/toast'

import {reasonIn} from './ApiError'
import type {FailureEvent, RequestStream} from './stream'

/** What the user reads about a failure that the server doesn't explain, by the name of the event. */
const TEXTS: Partial<Record<string, string>> = {
  unauthorized: 'You are unauthorized to perform this action.',
  serverError: 'The server encountered an error. Please contact engineering.',
  notFound: 'Sorry the resource you were looking for could not be found!',
}

/**
 * Failures without a message of their own. After a failed read there is no toast, because the screen itself shows the
 * failure. After a failed change the user reads `CHANGE_FAILED`, because the change must not look saved.
 */
const SILENT_FAILURES = [
  'badRequest',
  'conflict',
  'badGateway',
  'serviceUnavailable',
  'gatewayTimeout',
  'error',
  'failed',
  'fatalError',
]

export const CHANGE_FAILED = 'Your change could not be saved. Please try again.'

export const getEnvironment = () => BuildConfig.level ?? ''

/**
 * Shows a toast and writes a log entry if a request fails. Call it before you subscribe to the stream yourself: then a
 * toast of yours replaces this one. `label` and `context` name the request in the log.
 */
export function FetchWrapper<Stream extends RequestStream<any>>(
  stream: Stream,
  label = '',
  context: object = {},
) {
  // Inside a thunk, because a thunk shows nothing after a sign-out: the next user must not read these messages.
  root.store.dispatch(dispatch => {
    stream.subscribe((event: FailureEvent) => {
      const message = getMessage(event, stream.isNeverSilent)
      if (!message) return
      const env = getEnvironment()
      dispatch(displayToast(message, event.name === 'forbidden' ? 'warning' : 'error'))
      logError(`${env} - ${label} ${message}`, {
        error: event.error,
        context: {...context, message, requestId: event.headers?.request_id, env},
      })
    })
  })
  return stream
}

/**
 * Whether the server has refused the request and given a reason for the user to read. After any other failure, the
 * app's own text says as much.
 */
export const isExplained = ({status, error}: FailureEvent) =>
  Boolean(status && status < 500 && reasonIn(error))

function getMessage(event: FailureEvent, isNeverSilent: boolean) {
  const {name, error} = event
  if (name === 'forbidden') return FORBIDDEN
  if (isExplained(event)) return reasonIn(error)
  if (error?.message) return typeof error.message === 'string' ? error.message : JSON.stringify(error.message)
  return TEXTS[name] ?? (isNeverSilent && SILENT_FAILURES.includes(name) ? CHANGE_FAILED : undefined)
}

export default FetchWrapper
