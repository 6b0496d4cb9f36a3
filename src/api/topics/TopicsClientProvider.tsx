import {createContext, type PropsWithChildren} from 'react'

import type {TopicsClient} from './subscribeToTopic'

export const TopicsClientContext = createContext<TopicsClient | undefined>(undefined)

/** Lets the components inside subscribe to the server's live messages. */
export function TopicsClientProvider({apiUrl, getAuthToken, children}: PropsWithChildren<TopicsClient>) {
  return (
    <TopicsClientContext.Provider value={{apiUrl, getAuthToken}}>{children}</TopicsClientContext.Provider>
  )
}
