import {useState} from 'react'

import {refuse} from '@/api/request/fetchAndValidate'
import {useLocation} from '@/components/location/LocationContext'

import {useEvents} from '../clock-in/EventsProvider'
import {isBreak} from '../clockState'
import {type ActiveEntry, readActiveEntry} from '../queries/activeEntry'
import {getHeldStatus} from '../queries/userStatus'
import {readUser, useUser, useWorkCodes} from '../queries/work'
import {putUpon} from './catchUp'
import {useRevise} from './useRevise'
import {useTimeForm} from './useTimeForm'
import {appendsOf, completeCodes, idOfBranch, openWorkForm, rebase, type WorkForm, workOf} from './workForm'

type Options = {
  isReviseMode: boolean
  isOnClock: boolean
  /** What fills the form. */
  entry?: ActiveEntry | null
  /** An instant in the day to which past time belongs. */
  day?: string
}

/** What the form of the time cards holds, and how that is sent. */
export function useEntryForm({isReviseMode, isOnClock, entry, day}: Options) {
  const {location} = useLocation()
  const {data: user} = useUser()
  const {clockIn, changeWork} = useEvents()
  const held = useTimeForm(() => openWorkForm(entry, day ? new Date(day) : new Date()))
  const {form, opened, setForm, setOpened, hasInput} = held
  const [shownEntry, setShownEntry] = useState(entry)
  // The work that was held may be that of an earlier visit: the user has gone on to something else since.
  if (!isReviseMode && entry !== shownEntry) {
    const rebased = rebase(form, opened, openWorkForm(entry, opened.startTime))
    setShownEntry(entry)
    setOpened(rebased.seen)
    setForm(rebased.form)
  }

  const {data: offered} = useWorkCodes(idOfBranch(form.branch ?? user?.branch), form.job?.job_id)
  const fill = (work: WorkForm, branch = work.branch ?? user?.branch) => ({
    ...work,
    branch,
    workCodes: completeCodes(work.workCodes, offered),
  })
  /** Nobody stays off the clock for want of their branch. */
  const complete = async (work: WorkForm) => fill(work, work.branch ?? (await readUser())?.branch)

  const revise = useRevise(entry, held, complete)
  const toWork = async (wanted: WorkForm) => {
    const work = await complete(wanted)
    held.noteSent(work)
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return {eventRequest: {...workOf(work), latitude, longitude}, activeEntryAppends: appendsOf(work)}
  }
  const changeClock = () => {
    if (!isOnClock) return clockIn(() => toWork(form))
    return changeWork(async () => {
      const latest = await readActiveEntry(getHeldStatus())
      // The clock will tell that no work goes on.
      if (!latest || latest.end_date || isBreak(latest.event_type)) return toWork(form)
      const before = openWorkForm(latest, opened.startTime)
      const {wanted, objection} = putUpon(before, held)
      if (objection) refuse(objection)
      return toWork(wanted)
    })
  }
  return {
    /** With what follows from the user's choice. */
    form: fill(form),
    change: (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes})),
    hasInput,
    /** Resolves to the reason if it has failed. */
    send: isReviseMode ? revise : changeClock,
  }
}
