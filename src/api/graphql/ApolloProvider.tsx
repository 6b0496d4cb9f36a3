import {ApolloProvider as ClientProvider} from '@apollo/client/react'
import {useEffect, useState, type PropsWithChildren} from 'react'

import {useAuth} from '@/identity/useAuth'

import {setApolloClient} from './apolloClient'
import {createApolloClient} from './createApolloClient'

/** Lets the screens use GraphQL. Each user gets a new client, because the cache of one user must not answer another. */
export function ApolloProvider({children}: PropsWithChildren) {
  const {user, getAccessToken} = useAuth()
  const create = () => ({...createApolloClient(getAccessToken), userId: user?.user_id})
  const [current, setCurrent] = useState(create)
  if (user && user.user_id !== current.userId) setCurrent(create())

  useEffect(() => {
    setApolloClient(current.client)
    return () => {
      setApolloClient(undefined)
      current.close()
    }
  }, [current])

  return <ClientProvider client={current.client}>{children}</ClientProvider>
}
