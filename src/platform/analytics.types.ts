import type {ComponentType} from 'react'

/** The product-analytics service. Without a project id it takes events and drops them. */
export type Analytics = {
  start(projectId: string): void
  track(eventName: string, properties: Record<string, unknown>): void
  identify(identity: string): void
  addUserProperties(properties: Record<string, unknown>): void
  resetIdentity(): void
  /** Records what it can see of navigation by itself. */
  withNavigationCapture<Props extends object>(component: ComponentType<Props>): ComponentType<Props>
}
