import {useEffect, useState} from 'react'

import {refuse} from '@/api/fetchAndValidate'
import {SOON_MS} from '@/api/soon'
import {useLocation} from '@/components/location/LocationContext'

import {useEvents} from '../clock-in/EventsProvider'
import {isBreak} from '../clockState'
import {type ActiveEntry, readActiveEntry} from '../queries/activeEntry'
import {getHeldStatus} from '../queries/userStatus'
import {useUser, useWorkCodes} from '../queries/work'
import {putUpon} from './catchUp'
import {useRevise} from './useRevise'
import {useTimeForm} from './useTimeForm'
import {
  appendsOf,
  idOfBranch,
  isOtherWork,
  knownCodes,
  openWorkForm,
  rebase,
  type WorkForm,
  workOf,
} from './workForm'

type Options = {
  isReviseMode: boolean
  isOnClock: boolean
  /** What fills the form. */
  entry?: ActiveEntry | null
  /** An instant in the day to which past time belongs. */
  day?: string
}

/** What the form waits for, but not for long: nobody stays off the clock for want of it. */
function useAwaited(awaited: string | undefined) {
  const [givenUp, setGivenUp] = useState<string>()
  useEffect(() => {
    if (!awaited) return
    const timer = setTimeout(setGivenUp, SOON_MS, awaited)
    return () => clearTimeout(timer)
  }, [awaited])
  return awaited === givenUp ? undefined : awaited
}

/** What the form of the time cards holds, and how that is sent. */
export function useEntryForm({isReviseMode, isOnClock, entry, day}: Options) {
  const {location} = useLocation()
  const {data: user, isLoading: isUserLoading} = useUser()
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

  const {data: offered, isLoading: areCodesLoading} = useWorkCodes(
    idOfBranch(form.branch ?? user?.branch),
    form.job?.job_id,
  )
  const complete = (work: WorkForm, before: WorkForm) => ({
    ...work,
    branch: work.branch ?? user?.branch,
    workCodes: knownCodes(work.workCodes, offered, isOtherWork(work, before)),
  })
  const filled = complete(form, opened)
  const isCodeUnchecked = isOtherWork(form, opened) && form.workCodes.length > 0 && areCodesLoading
  const awaited = useAwaited(
    !form.branch && isUserLoading ? 'your branch' : isCodeUnchecked ? 'the work codes' : undefined,
  )

  const revise = useRevise(entry, held, complete)
  const toWork = (work: WorkForm) => {
    held.noteSent(work)
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return {eventRequest: {...workOf(work), latitude, longitude}, activeEntryAppends: appendsOf(work)}
  }
  const changeClock = () => {
    if (!isOnClock) return clockIn(async () => toWork(filled))
    return changeWork(async () => {
      const latest = await readActiveEntry(getHeldStatus())
      // The clock will tell that no work goes on.
      if (!latest || latest.end_date || isBreak(latest.event_type)) return toWork(filled)
      const before = openWorkForm(latest, opened.startTime)
      const {wanted, objection} = putUpon(before, held)
      if (objection) refuse(objection)
      return toWork(complete(wanted, before))
    })
  }
  return {
    /** With what follows from the user's choice. */
    form: filled,
    change: (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes})),
    hasInput,
    /** What has to be loaded before the work is complete. */
    awaited,
    /** Resolves to the reason if it has failed. */
    send: isReviseMode ? revise : changeClock,
  }
}
