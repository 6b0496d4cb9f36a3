import {HUDSON} from '../seed/companies'
import {answer, type Routes} from '../routes'

export const timeTrackingRoutes: Routes = {
  'GET /time-tracking/users/:userId/preferences': ({user}) => ({
    preferences: {consuming_product_type: user.company_id === HUDSON ? 'WORK_ORDERS' : 'TIME_TRACKING'},
  }),

  'GET /time-tracking/users/:userId/status': () => ({time_tracking_state: 'NONE', status_date: null}),

  'POST /time-tracking/users/:userId/location-breadcrumbs': () => answer(201, {}),
}
