import type {ApiResponse} from '../request/httpClient'
import type {Id, RequestSettings} from '../request/resource'

/** What assets and rentals are asked alike: when, where and how long the machine ran. */

type Settings = RequestSettings & {
  /** The period is given as instants, not as days of the company. */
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

/** A machine that stands still has no current trip: the server says 404. */
export const judgeCurrentTrip = ({status, content}: ApiResponse) =>
  status === 200 || status === 404
    ? {name: 'currentTrip' as const, currentTrip: status === 200 ? content : null}
    : null
