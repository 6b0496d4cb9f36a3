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
import {appendsOf, completeCodes, idOfBranch, openWorkForm, rebase, type WorkForm, workOf} from './workForm'

type Options = {
  isReviseMode: boolean
  isOnClock: boolean
  /** What fills the form. */
  entry?: ActiveEntry | null
  /** An instant in the day to which past time belongs. */
  day?: string
}

/** What the form waits for, but not for long: nobody stays off the clock for want of it. */
function useAwaited(isLoading: boolean) {
  const [isGivenUp, setIsGivenUp] = useState(false)
  useEffect(() => {
    if (!isLoading) return
    const timer = setTimeout(setIsGivenUp, SOON_MS, true)
    return () => clearTimeout(timer)
  }, [isLoading])
  return isLoading && !isGivenUp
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

  const {data: offered} = useWorkCodes(idOfBranch(form.branch ?? user?.branch), form.job?.job_id)
  const complete = (work: WorkForm) => ({
    ...work,
    branch: work.branch ?? user?.branch,
    workCodes: completeCodes(work.workCodes, offered),
  })
  const filled = complete(form)
  const isBranchAwaited = useAwaited(!form.branch && isUserLoading)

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
      return toWork(complete(wanted))
    })
  }
  return {
    /** With what follows from the user's choice. */
    form: filled,
    change: (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes})),
    hasInput,
    isBranchAwaited,
    /** Resolves to the reason if it has failed. */
    send: isReviseMode ? revise : changeClock,
  }
}
