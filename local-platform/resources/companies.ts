import type {CompanyRentalPreferences} from '@/api-types/people'

import {refuse, type Routes} from '../routes'
import {CORVANE, dotNumbersOf, groupsOf} from '../seed/companies'
import {createGeofences} from '../seed/sites'
import {trackersOf} from '../seed/trackers'

const isTrue = (value: string | null) => value?.toLowerCase() === 'true'

const PREFERENCES = {
  enable_external_equipment_rentals: true,
  enable_external_vehicle_rentals: true,
  enable_internal_equipment_rentals: true,
  enable_internal_vehicle_rentals: true,
  require_external_rental_inspection: true,
  require_internal_rental_inspection: false,
  require_make_ready_inspection: false,
  external_rental_inspection_task_list: [],
  internal_rental_inspection_task_list: [],
  make_ready_inspection_task_list: [],
}

export const companyRoutes: Routes = {
  'GET /companies/:companyId/branches': ({data, user, query}) =>
    [...data.branches.values()].filter(
      ({company_id, active}) =>
        company_id === user.company_id && (!query.has('active') || active === isTrue(query.get('active'))),
    ),

  // Also returns branches of other companies: outside service providers, and public rental branches.
  'GET /branches': ({data, query}) =>
    [...data.branches.values()].filter(
      branch =>
        (!query.has('active') || branch.active === isTrue(query.get('active'))) &&
        (!isTrue(query.get('is_third_party_msp')) || branch.is_public_msp) &&
        (!isTrue(query.get('is_public_rsp')) || branch.is_public_rsp),
    ),

  'GET /companies/:companyId/users': ({data, user}) =>
    [...data.users.values()]
      .filter(({company_id}) => company_id === user.company_id)
      .map(colleague => ({id: colleague.user_id, ...colleague})),
  'GET /companies/:companyId/users/:userId': ({user}) => ({
    ...user,
    date_created: '2023-04-03T14:05:00+00:00',
  }),

  'GET /companies/:companyId/company-preferences': ({user}): CompanyRentalPreferences => ({
    ...PREFERENCES,
    require_photo_for_failed_tasks: user.company_id === CORVANE,
  }),
  'GET /companies/:companyId/dot-numbers': ({user}) => dotNumbersOf(user.company),
  'GET /companies/:companyId/trackers': ({data, user, query}) => {
    const {assigned, unassigned} = trackersOf(user.company_id, data.assets.values())
    const [type, serial] = [query.get('type'), query.get('device_serial')]
    const typeId = Number(query.get('tracker_type_id'))
    if (typeId)
      return data.bluetoothTags
        .flatMap(({tracker}) => tracker ?? [])
        .filter(
          tracker =>
            tracker.company_id === user.company_id &&
            tracker.tracker_type_id === typeId &&
            tracker.device_serial === serial,
        )
    if (type && type !== 'assigned' && type !== 'unassigned') refuse(400, 'Unknown type of trackers.')
    const trackers = type ? {assigned, unassigned}[type as 'assigned'] : [...assigned, ...unassigned]
    return serial ? trackers.filter(({device_serial}) => device_serial === serial) : trackers
  },

  'GET /users/:userId/geofences': createGeofences,
  'GET /users/:userId/organizations': ({user}) => groupsOf(user.company_id),
}
