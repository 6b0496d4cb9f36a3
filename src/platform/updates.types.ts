import type {ComponentType} from 'react'

/** One bundle of the app: the store version that it belongs to, and its own label. */
export type UpdateMetadata = {appVersion: string; label: string}

export type UpdateOptions = {
  checkFrequency: 'onAppResume'
  installMode: 'onNextRestart'
  mandatoryInstallMode: 'onNextRestart'
}

/** Over-the-air updates of the app's bundle. */
export type Updates = {
  /** Returns a component that checks for updates, downloads and installs them as the options say, while it is shown. */
  withUpdates<Props extends object>(
    options: UpdateOptions,
    component: ComponentType<Props>,
  ): ComponentType<Props>
  getMetadata(which: 'running' | 'pending' | 'latest'): Promise<UpdateMetadata | null>
  restartApp(): void
}
