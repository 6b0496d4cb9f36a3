import type {ComponentType} from 'react'

/** What a navigation container's handle offers to whoever watches it. */
export type NavigationSource = {
  addListener(event: 'state', listener: () => void): () => void
  getCurrentRoute(): {name: string} | undefined
}

/** The product-analytics service. Until it is started with a project id it takes events and drops them. */
export type Analytics = {
  start(projectId: string): void
  track(eventName: string, properties: Record<string, unknown>): void
  identify(identity: string): void
  addUserProperties(properties: Record<string, unknown>): void
  resetIdentity(): void
  /** Reports each screen that the navigation comes to while the component is shown. */
  withNavigationCapture<Props extends object>(
    component: ComponentType<Props>,
    navigation: NavigationSource,
  ): ComponentType<Props>
}
