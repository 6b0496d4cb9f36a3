const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

/**
 * Keeps Android from closing the screens, with all that has been typed, when one of these settings of the phone changes.
 * "navigation" changes whenever a Bluetooth keyboard or barcode scanner connects or disconnects.
 */
module.exports = function withoutActivityRestarts(config, {changes}) {
  return withAndroidManifest(config, manifest => {
    const {$: activity} = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults)
    const handled = activity['android:configChanges'].split('|')
    activity['android:configChanges'] = [...new Set([...handled, ...changes])].join('|')
    return manifest
  })
}
