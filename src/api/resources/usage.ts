import type {Id, RequestSettings} from '../request/resource'
import type {ApiResponse} from '../request/send'

/** Requests that assets and rentals have in common: when, where and how long a machine ran. */

type Settings = RequestSettings & {
  /** Whether `start` and `end` are exact times, not days of the company. */
  isISO?: boolean
}

const period = (from: string, start: string, to: string, end: string) =>
  `${from}=${encodeURIComponent(start)}&${to}=${encodeURIComponent(end)}`

export const timecardsOf =
  (kind: 'assets' | 'rentals') =>
  (id: Id, start: string, end: string, {isISO}: Settings = {}) => {
    const days = isISO ? period('iso_start', start, 'iso_end', end) : period('start', start, 'end', end)
    return {url: `/${kind}/${id}/timecard?${days}`}
  }

export const tripsOf =
  (kind: 'assets' | 'rentals') =>
  (id: Id, start: string, end: string, {isISO, search: _, ...settings}: Settings = {}) => {
    const days = isISO
      ? period('iso_start', start, 'iso_end', end)
      : period('company_time_start_date', start, 'company_time_end_date', end)
    return {url: `/${kind}/${id}/trips?${days}&new=true`, ...settings}
  }

/** Returns the event for the current trip. A machine that stands still has none: then the server answers with 404. */
export const judgeCurrentTrip = ({status, content}: ApiResponse) =>
  status === 200 || status === 404
    ? {name: 'currentTrip' as const, currentTrip: status === 200 ? content : null}
    : null
