import type {ApolloClient} from '@apollo/client'

/** The GraphQL client of the signed-in user, for code outside the screens. */
export let apolloClient: ApolloClient | undefined

export function setApolloClient(client: ApolloClient | undefined) {
  apolloClient = client
}
