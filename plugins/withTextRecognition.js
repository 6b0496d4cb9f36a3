const {AndroidConfig, withAndroidManifest} = require('expo/config-plugins')

const NAME = 'com.google.mlkit.vision.DEPENDENCIES'

/** Has Android fetch the recogniser of printed text with the app, not when a camera looks for text. */
module.exports = function withTextRecognition(config) {
  return withAndroidManifest(config, ({modResults: manifest, ...rest}) => {
    AndroidConfig.Manifest.ensureToolsAvailable(manifest)
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest)
    application['meta-data'] = [
      ...(application['meta-data'] ?? []).filter(({$}) => $['android:name'] !== NAME),
      // The camera's package asks for the first one under the same name.
      {$: {'android:name': NAME, 'android:value': 'barcode_ui,ocr', 'tools:replace': 'android:value'}},
    ]
    return {...rest, modResults: manifest}
  })
}
