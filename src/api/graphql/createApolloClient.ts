import {ApolloClient, ApolloLink, HttpLink, InMemoryCache} from '@apollo/client'
import {CombinedGraphQLErrors} from '@apollo/client/errors'
import {SetContextLink} from '@apollo/client/link/context'
import {ErrorLink} from '@apollo/client/link/error'
import {RetryLink} from '@apollo/client/link/retry'
import {GraphQLWsLink} from '@apollo/client/link/subscriptions'
import {cacheSizes} from '@apollo/client/utilities'
import {createClient} from 'graphql-ws'

import {isRefusal} from '@/api/request/ApiError'
import {fetchAsUser} from '@/api/request/fetchAsUser'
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

// How many results the cache keeps ready: enough for the rows of a long list, but not for all searches of a day.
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
      // These types have no subtypes. Without these lines, the client warns of each facet of another type.
      HierarchicalMenuFacet: [],
      RefinementSelectFacet: [],
      MapDataFacet: [],
    },
    typePolicies: {
      // Without `keyFields`, an asset is the same whether its id arrives as a number or as text.
      AssetResultHit: {merge: true},
      SKFacetSetEntry: {keyFields: false},
      AssetType: {keyFields: false},
      Query: {
        fields: {
          assets: {merge: true},
          // An asset that a search has already loaded is taken from the cache, without another request.
          asset: {
            // Without this line, each asset that arrives makes the cache read all other assets again.
            keyArgs: ['id'],
            read: (stored, {args, toReference}) =>
              stored === undefined ? toReference({__typename: 'AssetResultHit', id: args?.id}) : stored,
          },
        },
      },
    },
  })

/** Whether another try may succeed: the service has neither answered nor refused the operation. */
const isRetryable = (error: unknown) => !CombinedGraphQLErrors.is(error) && !isRefusal(toApiError(error))

const errorStep = ({tellUser}: {tellUser: boolean}) =>
  new ErrorLink(({error, operation: {operationName, variables, getContext}}) => {
    const report = {...readFailure(error), operation: {operationName, variables}}
    const {message, operation, graphQLErrors} = handleErrors(report)
    // A persistent operation that is sent again has not failed yet.
    const isSentAgain = getContext().isPersistent && isRetryable(error)
    if (tellUser && !isSentAgain) root.store.dispatch(displayToast(message, 'error'))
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
    // With the newer GraphQL media type, an HTTP error would arrive as a GraphQL error, without its status.
    headers: {accept: 'application/json'},
    fetch: (_, init) =>
      fetchAsUser(
        uri,
        {...init, headers: init?.headers as Record<string, string>},
        KernelAuthentication.getToken(),
      ),
  })

// After a change of networks, a phone may wait forever for a connection that no longer exists.
const PING_EVERY_MS = 30_000
const LONGEST_WAIT_MS = 15_000

function createSocket(getToken: GetToken) {
  let giveUp: ReturnType<typeof setTimeout> | undefined
  const socket = createClient({
    url: FLEET.replace(/^http/, 'ws'),
    connectionParams: async () => ({Authorization: `Bearer ${await getToken()}`}),
    // The client's own retries stop after some errors. `persistStep` goes on.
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

/** Sends an operation again until the service answers, even with a refusal. Waits longer before each try. */
const persistStep = () =>
  new RetryLink({
    delay: {initial: 1000, max: 30_000},
    attempts: {max: Infinity, retryIf: isRetryable},
  })

/**
 * Makes the client for both GraphQL services. Subscriptions and operations with the `clientName` of the fleet service
 * go there, all others to the inventory service.
 */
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
      // Subscriptions bring live data, so their connection is opened again whenever it has closed.
      ApolloLink.from([persistStep(), new GraphQLWsLink(socket)]),
      ApolloLink.split(
        operation => Boolean(operation.getContext().isPersistent),
        ApolloLink.from([persistStep(), http]),
        http,
      ),
    ),
    cache: createCache(),
    // The developer tools keep all clients in memory, so they are only used in development.
    devtools: {enabled: __DEV__},
  })

  return {
    client,
    close() {
      client.stop()
      // A late answer or the developer tools may still hold this client. They must not find data of its user in it.
      void client.clearStore()
      void socket.dispose()
    },
  }
}
