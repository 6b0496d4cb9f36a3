const {withAndroidManifest, withInfoPlist} = require('expo/config-plugins')

/** Declares the schemes of the app's links. Phones don't tell whether a link can be opened if its scheme is missing. */
module.exports = function withLinkTargets(config, {schemes}) {
  config = withInfoPlist(config, plist => {
    const declared = plist.modResults.LSApplicationQueriesSchemes ?? []
    plist.modResults.LSApplicationQueriesSchemes = [...new Set([...declared, ...schemes])]
    return plist
  })
  return withAndroidManifest(config, manifest => {
    const root = manifest.modResults.manifest
    root.queries ??= [{}]
    root.queries[0].intent = [
      ...(root.queries[0].intent ?? []),
      ...schemes.map(scheme => ({
        action: [{$: {'android:name': 'android.intent.action.VIEW'}}],
        data: [{$: {'android:scheme': scheme}}],
      })),
    ]
    return manifest
  })
}
