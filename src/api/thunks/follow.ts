import type {Action} from 'redux'

import {loadingSetIsVisible, toggleIsFetchingByKey} from '@/store/loading'
import type {AppDispatch} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {FetchWrapper} from '../FetchWrapper'
import {hasError, type RequestStream} from '../stream'

type Course<Event, Name, Result> = {
  /** Where a failure came from, for the log. */
  log: {label: string; context?: object}
  /** Shows the user that something is going on, and that it has ended. */
  busy?: (isBusy: boolean) => Action<string>
  success: Name
  onSuccess: (event: Extract<Event, {name: Name}>) => Result
  /** Replaces the failure's own toast. */
  failureText?: string
}

/**
 * Follows the request of a thunk to its end. Resolves with what `onSuccess` yields; rejects with the server's answer
 * after any failure, and with nothing when the answer was neither success nor failure, so that no screen waits for good.
 */
export function follow<Event extends {name: string}, Name extends Event['name'], Result>(
  dispatch: AppDispatch,
  stream: RequestStream<Event>,
  {log, busy, success, onSuccess, failureText}: Course<Event, Name, Result>,
) {
  return new Promise<Result>((resolve, reject) => {
    FetchWrapper(stream, log.label, log.context).subscribe(event => {
      if (event.name === 'starting') {
        if (busy) dispatch(busy(true))
      } else if (event.name === success) {
        resolve(onSuccess(event as Extract<Event, {name: Name}>))
      } else if (hasError(event)) {
        if (failureText) dispatch(displayToast(failureText, 'warning'))
        reject(event.error)
      } else {
        if (busy) dispatch(busy(false))
        reject()
      }
    })
  })
}

/** For promises that nobody waits for: `FetchWrapper` has told the user of their failure. */
export const isReported = () => {}

/** Holds up the busy overlay by a key. A pull to refresh and a silent load don't. */
export const byKey =
  (key: string, isRefreshing = false) =>
  (isFetching: boolean) =>
    toggleIsFetchingByKey({key, isFetching, isRefreshing})

/** Holds it up by its plain flag. */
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
