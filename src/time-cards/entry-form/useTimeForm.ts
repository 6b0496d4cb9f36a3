import {useRef} from 'react'

import {useForm} from '@/components/useForm'

import type {WorkForm} from './workForm'

/** Holds a time form, and remembers what it has sent: if the answer gets lost, that is not a colleague's change. */
export function useTimeForm(open: () => WorkForm) {
  const sent = useRef<WorkForm>(undefined)
  return {
    ...useForm(open),
    getSent: () => sent.current,
    noteSent(form: WorkForm) {
      sent.current = form
    },
  }
}
