import type {ComponentType, PropsWithChildren} from 'react'

export type ModalPortal = {
  /** Fills its parent and shows everything that is inside a `ToPortalHost`, above the siblings before it. */
  PortalHost: ComponentType
  /** Must contain the `PortalHost` and every `ToPortalHost`. */
  PortalProvider: ComponentType<PropsWithChildren>
  /**
   * Shows its children in the `PortalHost`, which begins at `top` in the window. They keep the React contexts of the
   * place where they are written.
   */
  ToPortalHost: ComponentType<PropsWithChildren<{top: number}>>
}
