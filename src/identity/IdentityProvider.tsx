import {createContext, useContext, type ComponentType, type PropsWithChildren} from 'react'

import type {Identity} from './extractIdentity'

export const IdentityContext = createContext<Identity | undefined>(undefined)

/** Publishes who is signed in, and with which rights. */
export function IdentityProvider({identity, children}: PropsWithChildren<{identity: Identity | undefined}>) {
  return <IdentityContext.Provider value={identity}>{children}</IdentityContext.Provider>
}

/** The signed-in identity; nothing while nobody is signed in. */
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
