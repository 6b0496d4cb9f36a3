import {logService} from '@/platform/logService'

type Fault = {message?: unknown; type?: unknown; name?: unknown}

/** Details may be anything that was at hand; only `error` and `context` are read. */
type Details = {error?: unknown; context?: unknown; [other: string]: unknown} | unknown

const faultOf = (value: unknown): Fault => (value ?? {}) as Fault

/** The one way to report a caught failure. Never pass it a token. */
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
