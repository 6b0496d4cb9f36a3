import {ApolloClient, ApolloLink, HttpLink, InMemoryCache} from '@apollo/client'
import {CombinedGraphQLErrors} from '@apollo/client/errors'
import {SetContextLink} from '@apollo/client/link/context'
import {ErrorLink} from '@apollo/client/link/error'
import {RetryLink} from '@apollo/client/link/retry'
import {GraphQLWsLink} from '@apollo/client/link/subscriptions'
import {cacheSizes} from '@apollo/client/utilities'
import {createClient} from 'graphql-ws'

import {fetchAsUser} from '@/api/request/fetchAsUser'
import {isRefusal} from '@/api/request/isRefusal'
import {BuildConfig} from '@/config/BuildConfig'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {logService} from '@/platform/logService'
import root from '@/store'
import {displayToast} from '@/store/toast'

import {handleErrors, readFailure, toApiError} from './handleErrors'

type GetToken = () => Promise<string>

const {apiUrl = ''} = BuildConfig
const INVENTORY = `${apiUrl}/inventory/graphql`
const FLEET = `${apiUrl}/fleet-graphql/`

// What was read stays at hand: enough for the rows of a long list, not for all searches of a day.
Object.assign(cacheSizes, {
  'inMemoryCache.executeSelectionSet': 4000,
  'inMemoryCache.executeSubSelectedArray': 1000,
  'inMemoryCache.prunePartialBoundaries': 1000,
})

const createCache = () =>
  new InMemoryCache({
    possibleTypes: {
      StoreInterface: ['Branch', 'NamedStore', 'Store'],
      TransactionEntity: ['Provider', 'Branch', 'NamedStore'],
      // No other type is one of these: unless told so, the client warns of each facet that isn't.
      HierarchicalMenuFacet: [],
      RefinementSelectFacet: [],
      MapDataFacet: [],
    },
    typePolicies: {
      AssetResultHit: {keyFields: ['id'], merge: true},
      SKFacetSetEntry: {keyFields: false},
      AssetType: {keyFields: false},
      Query: {
        fields: {
          assets: {merge: true},
          // An asset that some search brought in needs no request of its own.
          asset: {
            // Said aloud, or each asset that arrives makes the cache read all others anew.
            keyArgs: ['id'],
            read: (stored, {args, toReference}) =>
              stored === undefined ? toReference({__typename: 'AssetResultHit', id: args?.id}) : stored,
          },
        },
      },
    },
  })

const errorStep = ({tellUser}: {tellUser: boolean}) =>
  new ErrorLink(({error, operation: {operationName, variables, getContext}}) => {
    const report = {...readFailure(error), operation: {operationName, variables}}
    const {message, operation, graphQLErrors} = handleErrors(report)
    // What is asked for again by itself has not failed yet.
    if (tellUser && !getContext().isPersistent) root.store.dispatch(displayToast(message, 'error'))
    logService.error('error', {
      message,
      operation: JSON.stringify(operation),
      graphQLErrors,
      errorData: JSON.stringify(report),
    })
  })

const tokenStep = (getToken: GetToken) =>
  new SetContextLink(async ({headers}) => {
    const token = await getToken()
    return {headers: {...headers, authorization: token ? `Bearer ${token}` : ''}}
  })

const httpStep = (uri: string) =>
  new HttpLink({
    uri,
    // Not the newer GraphQL media type: with it an HTTP error would arrive as a GraphQL one, without its status.
    headers: {accept: 'application/json'},
    fetch: (_, init) =>
      fetchAsUser(
        uri,
        {...init, headers: init?.headers as Record<string, string>},
        KernelAuthentication.getToken(),
      ),
  })

// A phone that changes networks may wait for ever on a connection that is gone.
const PING_EVERY_MS = 30_000
const LONGEST_WAIT_MS = 15_000

function createSocket(getToken: GetToken) {
  let giveUp: ReturnType<typeof setTimeout> | undefined
  const socket = createClient({
    url: FLEET.replace(/^http/, 'ws'),
    connectionParams: async () => ({Authorization: `Bearer ${await getToken()}`}),
    // Its own retries end at some reasons for closing; `persistStep` goes on.
    retryAttempts: 0,
    connectionAckWaitTimeout: LONGEST_WAIT_MS,
    keepAlive: PING_EVERY_MS,
    on: {
      ping(isTheirs) {
        if (!isTheirs) giveUp = setTimeout(() => socket.terminate(), LONGEST_WAIT_MS)
      },
      pong: () => clearTimeout(giveUp),
      closed: () => clearTimeout(giveUp),
    },
  })
  return socket
}

/** Tries again until the service has answered, if only with a refusal, each time after a longer wait. */
const persistStep = () =>
  new RetryLink({
    delay: {initial: 1000, max: 30_000},
    attempts: {
      max: Infinity,
      retryIf: error => !CombinedGraphQLErrors.is(error) && !isRefusal(toApiError(error)),
    },
  })

/** One client for both GraphQL services: subscriptions and operations marked for the fleet go there, the rest to inventory. */
export function createApolloClient(getToken: GetToken) {
  const socket = createSocket(getToken)
  const fleet = ApolloLink.from([errorStep({tellUser: false}), tokenStep(getToken), httpStep(FLEET)])
  const inventory = ApolloLink.from([errorStep({tellUser: true}), tokenStep(getToken), httpStep(INVENTORY)])
  const http = ApolloLink.split(
    operation => operation.getContext().clientName === 'FleetGraphQLAPI',
    fleet,
    inventory,
  )
  const client = new ApolloClient({
    link: ApolloLink.split(
      ({operationType}) => operationType === 'subscription',
      // Live data: whatever closes the connection, it is opened again.
      ApolloLink.from([persistStep(), new GraphQLWsLink(socket)]),
      ApolloLink.split(
        operation => Boolean(operation.getContext().isPersistent),
        ApolloLink.from([persistStep(), http]),
        http,
      ),
    ),
    cache: createCache(),
    // The developer tools keep every client.
    devtools: {enabled: __DEV__},
  })

  return {
    client,
    close() {
      client.stop()
      // Whoever still holds it, a late answer or the developer tools, finds nothing of what its user has seen.
      void client.clearStore()
      void socket.dispose()
    },
  }
}
