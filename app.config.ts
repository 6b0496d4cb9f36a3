import type {ExpoConfig} from 'expo/config'

/** The settings that a build takes from its environment. The README tells what each is for. */
const BUILD_KEYS = [
  'LEVEL',
  'API_URL',
  'CDN_URL',
  'CONTRACTS_URL',
  'QUORBEL_URL',
  'AUTH0_CLIENT_ID',
  'AUTH0_DOMAIN',
  'GOOGLE_MAPS_URL',
  'GOOGLE_MAPS_API_KEY',
  'ONE_SIGNAL_APP_ID',
  'TOPICS_API_URL',
  'TOPICS_SSE_URL',
  'NZ_CONTRACT_OVERRIDE_URL',
  'LAUNCHDARKLY_MOBILE_KEY',
  'DATADOG_APPLICATION_ID',
  'DATADOG_CLIENT_TOKEN',
  'LOCAL_PLATFORM_URL',
]

const config: ExpoConfig = {
  name: 'Ambrel',
  slug: 'ambrel',
  scheme: 'ambrel',
  version: '1.0.0',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  ios: {bundleIdentifier: 'com.corvane.ambrel', supportsTablet: true},
  android: {package: 'com.corvane.ambrel'},
  web: {bundler: 'metro', output: 'single'},
  experiments: {reactCompiler: true},
  plugins: [],
  extra: {
    buildKeys: Object.fromEntries(
      BUILD_KEYS.filter(key => process.env[key] !== undefined).map(key => [key, process.env[key]]),
    ),
  },
}

export default config
