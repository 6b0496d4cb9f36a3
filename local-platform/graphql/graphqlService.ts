import type {FastifyInstance} from 'fastify'
import {graphql, type GraphQLSchema, parse} from 'graphql'
import {useServer as serveSubscriptions} from 'graphql-ws/use/ws'
import {WebSocketServer} from 'ws'

import type {Platform} from '../platform'
import type {Person} from '../seed/seed'

export type GraphqlService = {
  path: string
  schema: GraphQLSchema
  /** Returns the data that the user may see. A function in it gets the arguments of its field. */
  roots: (platform: Platform, user: Person) => {query: object; subscription?: object}
}

type FindUser = (authorization?: string) => Person | undefined

/** Serves queries over HTTP, and subscriptions over a WebSocket (graphql-transport-ws). Both use the same path. */
export function graphqlService(
  app: FastifyInstance,
  platform: Platform,
  {path, schema, roots}: GraphqlService,
  findUser: FindUser,
) {
  app.post<{Body: {query: string; variables?: Record<string, unknown>; operationName?: string}}>(
    path,
    async ({headers, body}, reply) => {
      const user = findUser(headers.authorization)
      if (!user) return reply.code(401).send({message: 'The access token is missing, wrong or expired.'})
      return graphql({
        schema,
        source: body.query,
        variableValues: body.variables,
        operationName: body.operationName,
        rootValue: roots(platform, user).query,
      })
    },
  )
  if (!schema.getSubscriptionType()) return

  const sockets = new WebSocketServer({noServer: true})
  const userOf = (connectionParams?: Record<string, unknown>) =>
    findUser(String(connectionParams?.Authorization))
  serveSubscriptions(
    {
      onConnect: ({connectionParams}) => Boolean(userOf(connectionParams)),
      onSubscribe: ({connectionParams}, _, {query, variables, operationName}) => ({
        schema,
        document: parse(query),
        variableValues: variables,
        operationName,
        rootValue: roots(platform, userOf(connectionParams)!).subscription,
      }),
    },
    sockets,
  )
  app.server.on('upgrade', (request, socket, head) => {
    if (request.url !== path) return
    sockets.handleUpgrade(request, socket, head, connection =>
      sockets.emit('connection', connection, request),
    )
  })
  const cutAll = () => sockets.clients.forEach(client => client.terminate())
  platform.topics.on('disconnect', cutAll)
  app.addHook('preClose', async () => cutAll())
}
