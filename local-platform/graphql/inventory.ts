import {buildSchema} from 'graphql'

import type {GraphqlService} from './graphqlService'

const schema = buildSchema(`
  type Query {
    userAuthorizations: UserAuthorization
  }
  type UserAuthorization { permissions: [UserPermission!]!, groups: [Group!]! }
  type UserPermission { id: ID!, name: String!, objectId: Int, friendlyName: String }
  type Group { id: ID!, name: String! }
`)

const PERMISSIONS = ['CAN_VIEW_INVENTORY', 'CAN_REQUEST_PARTS_ON_WORK_ORDER_BY_STORE_ID']

/** Parts and stores. Who may only read has no rights here. */
export const inventory: GraphqlService = {
  path: '/inventory/graphql',
  schema,
  roots: (_, {read_only}) => ({
    query: {
      userAuthorizations: {
        permissions: read_only
          ? []
          : PERMISSIONS.map((name, id) => ({id, name, objectId: null, friendlyName: name})),
        groups: [],
      },
    },
  }),
}
