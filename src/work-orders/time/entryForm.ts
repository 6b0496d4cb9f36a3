import {openWorkForm, type WorkForm} from '@/time-cards/entry-form/workForm'
import type {ActiveEntry} from '@/time-cards/queries/activeEntry'

export const FORM_MODE_START_TIME = 'FROM_MODE_START_TIME'
export const FORM_MODE_ADD_TIME = 'FROM_MODE_ADD_TIME'
export const FORM_MODE_UPDATE_TIME = 'FROM_MODE_UPDATE_TIME'

export type FormMode = typeof FORM_MODE_START_TIME | typeof FORM_MODE_ADD_TIME | typeof FORM_MODE_UPDATE_TIME

const TWO_HOURS_MS = 7_200_000

/** Returns the form as it opens. It has no branch, asset and work order, because these are already known here. */
export function openForm(entry: ActiveEntry | undefined, now: Date): WorkForm {
  const form = openWorkForm(entry, now, now)
  const startTime = entry?.start_date ? form.startTime : new Date(form.endTime.getTime() - TWO_HOURS_MS)
  return {
    ...form,
    startTime,
    recordedStart: startTime,
    branch: undefined,
    asset: undefined,
    workOrder: undefined,
  }
}
