import type {ApolloClient} from '@apollo/client'

/** The GraphQL client of whoever is signed in, for code outside the screens. */
export let apolloClient: ApolloClient | undefined

export function setApolloClient(client: ApolloClient | undefined) {
  apolloClient = client
}
