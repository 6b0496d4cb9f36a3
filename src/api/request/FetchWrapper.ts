import {BuildConfig} from '@/config/BuildConfig'
import {logError} from '@/platform/logError'
import root from '@/store'
import {displayToast} from '@/store/toast'

import {reasonIn} from './answers'
import type {FailureEvent, RequestStream} from './stream'

/** A failure that the server explains is shown in the server's words, any other in these. */
const TEXTS: Partial<Record<string, string>> = {
  unauthorized: 'You are unauthorized to perform this action.',
  serverError: 'The server encountered an error. Please contact engineering.',
  notFound: 'Sorry the resource you were looking for could not be found!',
}

/** Of these a read says nothing, for its screen shows that it failed. A change that failed must not look saved. */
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
export const FORBIDDEN = 'You do not have permission to perform this action.'

export const getEnvironment = () => BuildConfig.level ?? ''

/**
 * The app-wide reaction to a failed request: a toast and a log entry. It listens first, so a toast of the
 * caller's own is the one that stays. `label` and `context` tell the log which request it was.
 */
export function FetchWrapper<Stream extends RequestStream<any>>(
  stream: Stream,
  label = '',
  context: object = {},
) {
  // As a thunk, because after a sign-out the next user must not read of it.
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

/** A refusal that the server gives reasons for. Of any other failure the app knows as much as the server. */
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
