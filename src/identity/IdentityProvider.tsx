import {createContext, useContext, type ComponentType, type PropsWithChildren} from 'react'

import type {Identity} from './extractIdentity'

export const IdentityContext = createContext<Identity | undefined>(undefined)

/** Tells all components inside it who is signed in, and with which rights. */
export function IdentityProvider({identity, children}: PropsWithChildren<{identity: Identity | undefined}>) {
  return <IdentityContext.Provider value={identity}>{children}</IdentityContext.Provider>
}

/** Returns the identity of the signed-in user, or undefined if nobody is signed in. */
export const useIdentity = () => useContext(IdentityContext)

export function withIdentity<Props extends object>(
  Component: ComponentType<Props & {identity: Identity | undefined}>,
) {
  function WithIdentity(props: Props) {
    return <Component {...props} identity={useIdentity()} />
  }
  WithIdentity.displayName = `WithIdentity(${Component.displayName || Component.name})`
  return WithIdentity
}
