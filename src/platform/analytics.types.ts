import type {ComponentType} from 'react'

/** The part of a navigation container's handle that tells which screen is shown. */
export type NavigationSource = {
  addListener(event: 'state', listener: () => void): () => void
  getCurrentRoute(): {name: string} | undefined
}

/** The product-analytics service. It drops all events until it is started with a project id. */
export type Analytics = {
  start(projectId: string): void
  track(eventName: string, properties: Record<string, unknown>): void
  identify(identity: string): void
  addUserProperties(properties: Record<string, unknown>): void
  resetIdentity(): void
  /** Returns a component that reports each screen the user opens, as long as the component is shown. */
  withNavigationCapture<Props extends object>(
    component: ComponentType<Props>,
    navigation: NavigationSource,
  ): ComponentType<Props>
}
