import {useRef} from 'react'

import {useForm} from '@/components/useForm'

import type {WorkForm} from './workForm'

/** A form of time. It remembers what it has sent last: should only the answer get lost, that is nobody else's change. */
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
