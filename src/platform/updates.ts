import {reloadAppAsync} from 'expo'
import * as ExpoUpdates from 'expo-updates'
import {createElement, useEffect} from 'react'
import {AppState} from 'react-native'

import type {UpdateMetadata, Updates} from './updates.types'

/** The build puts both into the configuration that travels in each update's manifest. */
function toMetadata(manifest: Partial<ExpoUpdates.Manifest> | undefined): UpdateMetadata | null {
  const config = manifest && 'extra' in manifest ? manifest.extra?.expoClient : undefined
  return config ? {appVersion: config.version ?? '', label: config.extra?.updateLabel ?? ''} : null
}

const getRunning = () => (ExpoUpdates.isEmbeddedLaunch ? null : toMetadata(ExpoUpdates.manifest))

const getPending = () =>
  ExpoUpdates.latestContext.isUpdatePending ? toMetadata(ExpoUpdates.latestContext.downloadedManifest) : null

/** A downloaded update runs from the next start on, by itself: nobody is interrupted. */
async function downloadUpdate() {
  try {
    const {isAvailable, isRollBackToEmbedded} = await ExpoUpdates.checkForUpdateAsync()
    if (isAvailable || isRollBackToEmbedded) await ExpoUpdates.fetchUpdateAsync()
  } catch {
    // Without a connection the app keeps running what it has, and asks again at the next return to it.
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
    // Without an update service there is nothing to change over to, but a restart is still wanted after a crash.
    const restart = ExpoUpdates.isEnabled ? ExpoUpdates.reloadAsync() : reloadAppAsync()
    restart.catch(() => reloadAppAsync())
  },
}
