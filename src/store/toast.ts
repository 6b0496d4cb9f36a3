import {slice, none} from './slice'

export type ToastType = 'success' | 'error' | 'warning' | 'info'
export type ToastMessage = {text: string; type: ToastType}

/** What users read about a change that they may not make. It is shown as a warning, but it tells of a failure too. */
export const FORBIDDEN = 'You do not have permission to perform this action.'

/** Whether this toast tells that something has failed. */
export const isFailure = ({text, type}: ToastMessage) => type === 'error' || text === FORBIDDEN

const noMessage: ToastMessage = {text: '', type: 'success'}

const hidden = {message: noMessage, isVisible: false, shownAt: 0}

const {on, reducer} = slice(hidden)
export const toast = reducer

export const TOAST_MSG = 'TOAST / MESSAGE'
/** Shows a toast. Without a type, it gets the type of the toast that is still on the screen, or else "success". */
export const displayToast = on(
  TOAST_MSG,
  (message: unknown, toastType?: ToastType) => ({
    text: typeof message === 'string' ? message : (JSON.stringify(message) as string | undefined),
    toastType,
    shownAt: Date.now(),
  }),
  ({message}, {text, toastType, shownAt}) => ({
    message: {text: text || '', type: toastType || message.type},
    isVisible: true,
    shownAt,
  }),
)

export const TOAST_DISMISS = 'TOAST / DISMISS'
export const dismissToast = on(TOAST_DISMISS, none, () => hidden)

/** Hides the toast if it tells of a failure. Any other toast stays. */
export const dismissError = on('TOAST / DISMISS ERROR', none, ({message}) =>
  isFailure(message) ? hidden : {},
)
