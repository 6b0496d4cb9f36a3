import type {Action} from 'redux'

import {loadingSetIsVisible, toggleIsFetchingByKey} from '@/store/loading'
import type {AppDispatch} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {isRefusal} from '../request/ApiError'
import {CHANGE_FAILED, FetchWrapper, isExplained} from '../request/FetchWrapper'
import {hasError, type RequestStream} from '../request/stream'

type RunOptions<Event, Name, Result> = {
  /** Names the request in the log. */
  log: {label: string; context?: object}
  /** Makes the action that shows whether the request is running, such as the busy overlay. */
  busy?: (isBusy: boolean) => Action<string>
  success: Name
  onSuccess: (event: Extract<Event, {name: Name}>) => Result
  /** Shown after a failure in place of the usual toast, unless the server has given a reason. */
  failureToast?: Action<string>
}

/**
 * Handles the events of a thunk's request. Resolves with the result of `onSuccess`. Rejects after any other end, so
 * that no screen waits forever: with the server's answer if the server has refused the request, else with undefined.
 */
export function runRequest<Event extends {name: string}, Name extends Event['name'], Result>(
  dispatch: AppDispatch,
  stream: RequestStream<Event>,
  {log, busy, success, onSuccess, failureToast}: RunOptions<Event, Name, Result>,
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
        // The answer was neither a success nor a failure, such as an unexpected status. No toast has told the user yet.
        const toast = failureToast ?? (stream.isNeverSilent && displayToast(CHANGE_FAILED, 'error'))
        if (toast) dispatch(toast)
        reject()
      }
    })
  })
}

/** For `catch`, if the user has been told of the failure already, or doesn't need to know of it. */
export const ignoreFailure = () => {}

/** Shows the busy overlay while the request with this key runs, unless the user has pulled to refresh. */
export const setLoadingByKey =
  (key: string, isRefreshing = false) =>
  (isFetching: boolean) =>
    toggleIsFetchingByKey({key, isFetching, isRefreshing})

/** Shows the busy overlay while a request without a key runs. */
export const setLoading =
  (isRefreshing = false) =>
  (isVisible: boolean) =>
    loadingSetIsVisible(isVisible, isRefreshing)

const asText = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : value)

/** Makes the name of a request for the log, as in "addTag( 12, {…} )". A label that ends with a bracket stays. */
export function describeRequest(label: string, name: string, args: object = {}) {
  const values = Object.entries(args).map(([argument, value]) => ({name: argument, value: asText(value)}))
  return {
    label: label.endsWith(')') ? label : `${label}( ${values.map(({value}) => value).join(', ')} )`,
    context: {name, arguments: values},
  }
}
