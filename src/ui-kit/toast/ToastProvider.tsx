import {createContext, type PropsWithChildren, useEffect, useEffectEvent, useRef, useState} from 'react'

import {initialToast, TOAST_POSITION, type ToastOptions, type ToastRecord} from './toastOptions'

type ToastContextValue = {
  toast: ToastRecord
  /** Shows a new toast instead of the last one. Options that are left out get their default values. */
  show: (options?: ToastOptions) => void
  /** Like `show`, but with a check mark in the middle of the screen. */
  showSuccess: (options?: ToastOptions) => void
  /** Like `show`, but with a spinner in the middle of the screen. */
  showLoading: (options?: ToastOptions) => void
  hide: () => void
}

const doNothing = () => {}

export const ToastContext = createContext<ToastContextValue>({
  toast: initialToast,
  show: doNothing,
  showSuccess: doNothing,
  showLoading: doNothing,
  hide: doNothing,
})

/** Keeps the only toast of the kit, and hides it when its time is over. */
export function ToastProvider({children}: PropsWithChildren) {
  const [toast, setToast] = useState(initialToast)
  // A caller that waits for a request may use an old `hide`. This ref lets it hide the toast that is shown by then.
  const latest = useRef(toast)
  const put = (next: ToastRecord) => {
    latest.current = next
    setToast(next)
  }

  const show = (options?: ToastOptions) => put({...initialToast, visible: true, ...options})

  const showSuccess = (options?: ToastOptions) =>
    show({iconName: 'check-circle', message: 'Success', ...options, position: TOAST_POSITION.CENTER})

  const showLoading = (options?: ToastOptions) =>
    show({
      message: 'Loading...',
      ...options,
      loadingIndicator: true,
      indicatorSize: 'large',
      position: TOAST_POSITION.CENTER,
      toastContainerStyle: [{backgroundColor: 'rgba(30,30,30,.85)'}, options?.toastContainerStyle],
      toastStyle: [{maxWidth: 90, minWidth: 90, minHeight: 90}, options?.toastStyle],
      toastMessageStyle: [{marginTop: 15}, options?.toastMessageStyle],
    })

  const hide = () => {
    put({...latest.current, visible: false})
    latest.current.onClose?.()
  }

  const endTime = useEffectEvent(hide)
  useEffect(() => {
    if (!toast.visible || !toast.duration) return
    const timer = setTimeout(() => endTime(), toast.duration)
    return () => clearTimeout(timer)
  }, [toast])

  return <ToastContext value={{toast, show, showSuccess, showLoading, hide}}>{children}</ToastContext>
}
