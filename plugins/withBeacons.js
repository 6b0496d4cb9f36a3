const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

/**
 * The Bluetooth library declares that its scans never tell a position, and Android then hides beacons from them. Here
 * they do tell one.
 */
module.exports = config =>
  withAndroidManifest(config, manifest => {
    AndroidConfig.Manifest.ensureToolsAvailable(manifest.modResults)
    const permissions = manifest.modResults.manifest['uses-permission'] ?? []
    const scan = permissions.find(({$}) => $['android:name'] === 'android.permission.BLUETOOTH_SCAN')
    scan.$['tools:remove'] = 'android:usesPermissionFlags'
    return manifest
  })
