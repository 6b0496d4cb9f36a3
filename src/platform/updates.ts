import {reloadAppAsync} from 'expo'
import * as ExpoUpdates from 'expo-updates'
import {createElement, useEffect} from 'react'
import {AppState} from 'react-native'

import type {UpdateMetadata, Updates} from './updates.types'

/** Reads the version and the label of an update from its manifest, where the build has written them. */
function toMetadata(manifest: Partial<ExpoUpdates.Manifest> | undefined): UpdateMetadata | null {
  const config = manifest && 'extra' in manifest ? manifest.extra?.expoClient : undefined
  return config ? {appVersion: config.version ?? '', label: config.extra?.updateLabel ?? ''} : null
}

const getRunning = () => (ExpoUpdates.isEmbeddedLaunch ? null : toMetadata(ExpoUpdates.manifest))

const getPending = () =>
  ExpoUpdates.latestContext.isUpdatePending ? toMetadata(ExpoUpdates.latestContext.downloadedManifest) : null

/** Downloads an update if there is one. The app uses it from the next start on, so the user is not interrupted. */
async function downloadUpdate() {
  try {
    const {isAvailable, isRollBackToEmbedded} = await ExpoUpdates.checkForUpdateAsync()
    if (isAvailable || isRollBackToEmbedded) await ExpoUpdates.fetchUpdateAsync()
  } catch {
    // Without a connection, the app keeps its current version. It asks again when the user returns to the app.
  }
}

export const updates: Updates = {
  withUpdates: (_options, component) =>
    function WithUpdates(props) {
      useEffect(() => {
        if (!ExpoUpdates.isEnabled) return
        void downloadUpdate()
        const subscription = AppState.addEventListener('change', state => {
          if (state === 'active') void downloadUpdate()
        })
        return () => subscription.remove()
      }, [])
      return createElement(component, props)
    },
  async getMetadata(which) {
    if (which === 'running') return getRunning()
    return which === 'pending' ? getPending() : (getPending() ?? getRunning())
  },
  restartApp() {
    // If the build has no update service, restart the app anyway: users need that after a crash.
    const restart = ExpoUpdates.isEnabled ? ExpoUpdates.reloadAsync() : reloadAppAsync()
    restart.catch(() => reloadAppAsync())
  },
}
