import {ApolloProvider} from '@apollo/client/react'
import {useEffect, useState, type PropsWithChildren} from 'react'

import {useAuth} from '@/app/auth/useAuth'

import {setApolloClient} from './apolloClient'
import {createApolloClient} from './createApolloClient'

/** A client for each user: the cache of one must not answer the other. */
export function SignedInApolloProvider({children}: PropsWithChildren) {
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

  return <ApolloProvider client={current.client}>{children}</ApolloProvider>
}
