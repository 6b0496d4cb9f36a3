const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

/**
 * Lets the app receive Bluetooth beacons on Android. The Bluetooth library declares that scans never give a position,
 * and Android then hides beacons. In this app they do, so this removes the declaration.
 */
module.exports = config =>
  withAndroidManifest(config, manifest => {
    AndroidConfig.Manifest.ensureToolsAvailable(manifest.modResults)
    const permissions = manifest.modResults.manifest['uses-permission'] ?? []
    const scan = permissions.find(({$}) => $['android:name'] === 'android.permission.BLUETOOTH_SCAN')
    scan.$['tools:remove'] = 'android:usesPermissionFlags'
    return manifest
  })
