import type {PropsWithChildren} from 'react'

import {useAuth} from '@/app/auth/useAuth'

let graphQL: typeof import('./SignedInApolloProvider') | undefined

/** The GraphQL client is heavy and the login screen needs none of it: it is loaded while somebody signs in. */
export async function loadGraphQL() {
  graphQL ??= await import('./SignedInApolloProvider')
}

/** GraphQL for the screens of the signed-in user. */
export function ApolloProvider({children}: PropsWithChildren) {
  const {isAuthenticated} = useAuth()
  if (!isAuthenticated || !graphQL) return children
  return <graphQL.SignedInApolloProvider>{children}</graphQL.SignedInApolloProvider>
}
