import {answer, type Routes} from '../routes'

export const userRoutes: Routes = {
  'GET /user': ({user}) => user,

  'PATCH /users/:userId': ({user, body}) => {
    if ('ambrel_device_push_id' in body) user.ambrel_device_push_id = body.ambrel_device_push_id
    return answer(204)
  },

  'GET /users/:userId/preferences': ({user, query}) => ({
    application_user_preference_id: user.user_id,
    user_id: user.user_id,
    client_application: {client_application_id: Number(query.get('client_application_id')), name: null},
    preferences: {defaultBranchIds: [user.branch_id], defaultOrganizationIds: [], hideDetails: false},
  }),

  'GET /work-order-subscriptions': ({data, user}) => data.subscriptions.get(user.user_id),

  'PUT /work-order-subscriptions': ({data, user, body}) => {
    data.subscriptions.set(user.user_id, body)
    return body
  },
}
