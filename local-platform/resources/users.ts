import {answer, found, refuse, type Routes} from '../routes'

export const userRoutes: Routes = {
  'GET /user': ({user}) => user,

  'PATCH /users/:userId': ({data, user, params, body}) => {
    const changed = found(data.users.get(Number(params.userId)), 'User')
    if (changed !== user && user.security_level_id !== 1) refuse(403, 'You may only change your own profile.')
    if (user.read_only) refuse(403, 'Your account is read only.')
    if ('ambrel_device_push_id' in body) changed.ambrel_device_push_id = body.ambrel_device_push_id
    return answer(204)
  },

  'GET /users/:userId/preferences': ({user, query}) => ({
    application_user_preference_id: user.user_id,
    user_id: user.user_id,
    client_application: {client_application_id: Number(query.get('client_application_id')), name: null},
    preferences: {defaultBranchIds: [user.branch_id], defaultOrganizationIds: [], hideDetails: false},
  }),

  'POST /users/:userId/assets/statuses': () => [],

  'GET /work-order-subscriptions': ({data, user}) => data.subscriptions.get(user.user_id),

  'PUT /work-order-subscriptions': ({data, user, body}) => {
    data.subscriptions.set(user.user_id, body)
    return body
  },
}
