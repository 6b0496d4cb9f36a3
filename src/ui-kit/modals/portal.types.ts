import type {ComponentType, PropsWithChildren} from 'react'

export type ModalPortal = {
  /** Fills the nearest view and holds what is sent to it, above everything before it there. */
  PortalHost: ComponentType
  /** Stands around the host and all that is sent to it. */
  PortalProvider: ComponentType<PropsWithChildren>
  /** Draws its content on the host. The contexts of the place where it is written stay in force. */
  ToPortalHost: ComponentType<PropsWithChildren>
}
