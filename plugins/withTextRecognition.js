const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

const NAME = 'com.google.mlkit.vision.DEPENDENCIES'

/** Makes Android download the text recognition when the app is installed, not when the camera first looks for text. */
module.exports = function withTextRecognition(config) {
  return withAndroidManifest(config, ({modResults: manifest, ...rest}) => {
    AndroidConfig.Manifest.ensureToolsAvailable(manifest)
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest)
    application['meta-data'] = [
      ...(application['meta-data'] ?? []).filter(({$}) => $['android:name'] !== NAME),
      // The camera package sets the same entry to "barcode_ui" alone, so this value must replace it.
      {$: {'android:name': NAME, 'android:value': 'barcode_ui,ocr', 'tools:replace': 'android:value'}},
    ]
    return {...rest, modResults: manifest}
  })
}
