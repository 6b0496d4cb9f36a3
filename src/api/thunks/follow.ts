import type {Action} from 'redux'

import {loadingSetIsVisible, toggleIsFetchingByKey} from '@/store/loading'
import type {AppDispatch} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {CHANGE_FAILED, FetchWrapper, isExplained} from '../request/FetchWrapper'
import {isRefusal} from '../request/isRefusal'
import {hasError, type RequestStream} from '../request/stream'

type Course<Event, Name, Result> = {
  /** Where a failure came from, for the log. */
  log: {label: string; context?: object}
  /** Shows the user that something is going on, and that it has ended. */
  busy?: (isBusy: boolean) => Action<string>
  success: Name
  onSuccess: (event: Extract<Event, {name: Name}>) => Result
  /** Replaces the toast that any failed request gets, unless the server has given its reasons there. */
  failureToast?: Action<string>
}

/**
 * Follows the request of a thunk to its end. Resolves with what `onSuccess` yields and rejects after anything else,
 * with the server's answer if it refused: no screen waits for good. What a broken server says is for the log alone.
 */
export function follow<Event extends {name: string}, Name extends Event['name'], Result>(
  dispatch: AppDispatch,
  stream: RequestStream<Event>,
  {log, busy, success, onSuccess, failureToast}: Course<Event, Name, Result>,
) {
  return new Promise<Result>((resolve, reject) => {
    let hasOutcome = false
    FetchWrapper(stream, log.label, log.context).subscribe(event => {
      if (event.name === 'starting') {
        if (busy) dispatch(busy(true))
      } else if (event.name === success) {
        resolve(onSuccess(event as Extract<Event, {name: Name}>))
        hasOutcome = true
      } else if (hasError(event)) {
        if (failureToast && !isExplained(event)) dispatch(failureToast)
        reject(isRefusal(event) ? event.error || {} : undefined)
        hasOutcome = true
      } else {
        if (busy) dispatch(busy(false))
        if (hasOutcome) return
        // The answer was no failure, but not what the request is for either, so nobody has told the user yet.
        const toast = failureToast ?? (stream.isNeverSilent && displayToast(CHANGE_FAILED, 'error'))
        if (toast) dispatch(toast)
        reject()
      }
    })
  })
}

/** For promises that nobody waits for: `FetchWrapper` has told the user of their failure. */
export const isReported = () => {}

/** Shows the busy overlay while the request with this key runs, unless the user has pulled to refresh. */
export const byKey =
  (key: string, isRefreshing = false) =>
  (isFetching: boolean) =>
    toggleIsFetchingByKey({key, isFetching, isRefreshing})

/** Shows the busy overlay while a request without a key runs. */
export const byFlag =
  (isRefreshing = false) =>
  (isVisible: boolean) =>
    loadingSetIsVisible(isVisible, isRefreshing)

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : value)

/** Names a request in the log: "addTag( 12, {…} )". A label that has its brackets stays as it is. */
export function describe(label: string, name: string, args: object = {}) {
  const values = Object.entries(args).map(([argument, value]) => ({name: argument, value: asText(value)}))
  return {
    label: label.endsWith(')') ? label : `${label}( ${values.map(({value}) => value).join(', ')} )`,
    context: {name, arguments: values},
  }
}
