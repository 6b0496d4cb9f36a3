import {logService} from '@/platform/logService'

type Fault = {message?: unknown; type?: unknown; name?: unknown}

/** The details of a failure can be any value. Only the fields `error` and `context` are read. */
type Details = {error?: unknown; context?: unknown; [other: string]: unknown} | unknown

const faultOf = (value: unknown): Fault => (value ?? {}) as Fault

/** Reports a caught failure to the log. Use it for every caught failure, and never pass a token to it. */
export function logError(title?: string, details?: Details) {
  console.warn('logError', title, details)
  const {error, context} = (details ?? {}) as {error?: unknown; context?: unknown}
  const fault = faultOf(error)
  logService.error('error', {
    errorMessage: fault.message ?? faultOf(context).message ?? undefined,
    errorType: fault.type ?? fault.name ?? title ?? 'GeneralError',
  })
}

export default logError
