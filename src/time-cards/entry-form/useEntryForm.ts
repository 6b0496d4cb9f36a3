import {useState} from 'react'

import {refuse} from '@/api/request/ApiError'
import {useLocation} from '@/components/location/LocationContext'
import {useForm} from '@/components/useForm'

import {useEvents} from '../clock-in/EventsProvider'
import {isBreak} from '../clockState'
import type {ActiveEntry} from '../queries/activeEntry'
import {readUser, useUser, useWorkCodes} from '../queries/work'
import {mergeIntoLatest} from './mergeIntoLatest'
import {useRevise} from './useRevise'
import {
  appendsOf,
  completeCodes,
  idOfBranch,
  openWorkForm,
  mergeChanges,
  type WorkForm,
  workOf,
} from './workForm'

type Options = {
  isReviseMode: boolean
  isOnClock: boolean
  /** The entry whose values fill the form. */
  entry?: ActiveEntry | null
  /** An instant on the day to which past time belongs. */
  day?: string
}

/** Holds the values of the time card form, and sends them. */
export function useEntryForm({isReviseMode, isOnClock, entry, day}: Options) {
  const {location} = useLocation()
  const {data: user} = useUser()
  const {clockIn, changeWork} = useEvents()
  const held = useForm(() => openWorkForm(entry, day ? new Date(day) : new Date()))
  const {form, opened, setForm, setOpened, hasInput} = held
  const [shownEntry, setShownEntry] = useState(entry)
  // The form may have opened with outdated work from the cache. It takes over the current work as soon as that is here.
  if (!isReviseMode && entry !== shownEntry) {
    const merged = mergeChanges(form, opened, openWorkForm(entry, opened.startTime))
    setShownEntry(entry)
    setOpened(merged.seen)
    setForm(merged.form)
  }

  const {data: offered} = useWorkCodes(idOfBranch(form.branch ?? user?.branch), form.job?.job_id)
  const fill = (work: WorkForm, branch = work.branch ?? user?.branch) => ({
    ...work,
    branch,
    workCodes: completeCodes(work.workCodes, offered),
  })
  /** Adds the user's own branch if none is chosen. If that can't be loaded soon, the work is sent without a branch. */
  const complete = async (work: WorkForm) => fill(work, work.branch ?? (await readUser())?.branch)

  const revise = useRevise(entry, held, complete)
  const toWork = async (wanted: WorkForm) => {
    const work = await complete(wanted)
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return {eventRequest: {...workOf(work), latitude, longitude}, activeEntryAppends: appendsOf(work)}
  }
  const changeClock = () => {
    if (!isOnClock) return clockIn(() => toWork(form))
    return changeWork(async latest => {
      // No work is running. If the user is not on the clock, `changeWork` refuses and says so.
      if (!latest || latest.end_date || isBreak(latest.event_type)) return toWork(form)
      const before = openWorkForm(latest, opened.startTime)
      const {wanted, conflict} = mergeIntoLatest(before, held)
      if (conflict) refuse(conflict)
      return toWork(wanted)
    })
  }
  return {
    /** The values, with the user's own branch and complete work codes. */
    form: fill(form),
    change: (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes})),
    hasInput,
    /** Sends the form. Resolves to the reason if that fails. */
    send: isReviseMode ? revise : changeClock,
  }
}
