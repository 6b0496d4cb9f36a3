import {useState} from 'react'

import {useLocation} from '@/components/location/LocationContext'
import {useForm} from '@/components/useForm'

import {useEvents} from '../clock-in/EventsProvider'
import type {ActiveEntry} from '../queries/activeEntry'
import {useUser, useWorkCodes} from '../queries/work'
import {useRevise} from './useRevise'
import {appendsOf, idOfBranch, knownCodes, openWorkForm, rebase, type WorkForm, workOf} from './workForm'

type Options = {
  isReviseMode: boolean
  isOnClock: boolean
  /** What fills the form. */
  entry?: ActiveEntry | null
  /** An instant in the day to which past time belongs. */
  day?: string
}

const isOtherWork = (form: WorkForm, opened: WorkForm) =>
  form.branch !== opened.branch || form.job !== opened.job

/** What the form of the time cards holds, and how that is sent. */
export function useEntryForm({isReviseMode, isOnClock, entry, day}: Options) {
  const {location} = useLocation()
  const {data: user, isLoading: isUserLoading} = useUser()
  const {clockIn, changeWork} = useEvents()
  const open = () => openWorkForm(entry, day ? new Date(day) : new Date())
  const held = useForm(open)
  const {setForm, setOpened, hasInput} = held
  const [shownEntry, setShownEntry] = useState(entry)
  // The work that was held may be that of an earlier visit: the user has gone on to something else since.
  if (!isReviseMode && entry !== shownEntry) {
    setShownEntry(entry)
    const reopened = open()
    setOpened(reopened)
    setForm(rebase(held.form, held.opened, reopened).form)
  }

  const {data: offered, isLoading: areCodesLoading} = useWorkCodes(
    idOfBranch(held.form.branch ?? user?.branch),
    held.form.job?.job_id,
  )
  const complete = (form: WorkForm, opened: WorkForm) => ({
    ...form,
    branch: form.branch ?? user?.branch,
    workCodes: knownCodes(form.workCodes, offered, isOtherWork(form, opened)),
  })
  const filled = complete(held.form, held.opened)

  const revise = useRevise(entry, held, complete)
  const changeClock = () => {
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return (isOnClock ? changeWork : clockIn)({
      eventRequest: {...workOf(filled), latitude, longitude},
      activeEntryAppends: appendsOf(filled),
    })
  }
  return {
    /** With what follows from the user's choice. */
    form: filled,
    change: (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes})),
    hasInput,
    /** The user's own branch, or whether the chosen code may be booked there, is not known yet. */
    isWorkUnknown:
      (!held.form.branch && isUserLoading) ||
      (isOtherWork(held.form, held.opened) && held.form.workCodes.length > 0 && areCodesLoading),
    /** Resolves to the reason if it has failed. */
    send: isReviseMode ? revise : changeClock,
  }
}
