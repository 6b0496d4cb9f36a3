import {useEffect, type PropsWithChildren} from 'react'

import {useAuth} from '@/app/auth/useAuth'

let graphQL: typeof import('./SignedInApolloProvider') | undefined

/** The GraphQL client is heavy and the login screen needs none of it. Whoever signs in needs it from the start. */
export async function loadGraphQL() {
  graphQL ??= await import('./SignedInApolloProvider')
}

/** GraphQL for the screens of the signed-in user. */
export function ApolloProvider({children}: PropsWithChildren) {
  const {isAuthenticated, isAuthInProgress} = useAuth()

  // Ahead of time, while the user is still on the identity provider's page. Sign-in itself waits for it.
  useEffect(() => {
    if (isAuthInProgress) loadGraphQL().catch(() => {})
  }, [isAuthInProgress])

  if (!isAuthenticated || !graphQL) return children
  return <graphQL.SignedInApolloProvider>{children}</graphQL.SignedInApolloProvider>
}
