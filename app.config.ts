import type {ExpoConfig} from 'expo/config'

/** The settings that a build takes from its environment. The README tells what each is for. */
const BUILD_KEYS = [
  'LEVEL',
  'API_URL',
  'CDN_URL',
  'CONTRACTS_URL',
  'UPLOAD_SIGNING_URL',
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
  'LAUNCHDARKLY_CLIENT_SIDE_ID',
  'DATADOG_APPLICATION_ID',
  'DATADOG_CLIENT_TOKEN',
  'APPCENTER_VERSION',
  'FIRST_PARTY_HOSTS',
  'HEAP_PROJECT_ID',
  'HEAP_INTERNAL_PROJECT_ID',
  'INTERCOM_APP_ID',
  'INTERCOM_ANDROID_API_KEY',
  'INTERCOM_IOS_API_KEY',
  'NHTSA_API_URL',
  'TALLIBAR_URL',
  'LOCAL_PLATFORM_URL',
]

const BRAND_COLOR = '#002655'
// The oldest that Expo supports. Push notifications have a program of their own beside the app, for the same phones.
const OLDEST_IOS = '16.4'

const config: ExpoConfig = {
  name: 'Ambrel',
  slug: 'ambrel',
  scheme: 'ambrel',
  version: '1.0.0',
  orientation: 'default',
  icon: './src/resources/img/app_icon.png',
  ios: {
    bundleIdentifier: 'com.corvane.ambrel',
    appleTeamId: process.env.APPLE_TEAM_ID,
    supportsTablet: true,
    // Android's own theme follows the system already.
    userInterfaceStyle: 'automatic',
    config: {usesNonExemptEncryption: false},
  },
  android: {
    package: 'com.corvane.ambrel',
    // A backup would take the sign-in to other phones.
    allowBackup: false,
    // For the sign-in's answer. iPhones take their bundle identifier as a scheme without being told.
    scheme: 'com.corvane.ambrel',
    // The phone keeps the tasks of a clocked-in user over a restart; without this it refuses them.
    permissions: ['android.permission.RECEIVE_BOOT_COMPLETED'],
    // Expo's template asks for it on behalf of its developer menu.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    adaptiveIcon: {
      foregroundImage: './src/resources/img/app_icon_foreground.png',
      backgroundColor: BRAND_COLOR,
    },
  },
  web: {bundler: 'metro', output: 'single', favicon: './src/resources/img/app_icon.png'},
  experiments: {reactCompiler: true},
  // An update runs only in the store version that it was made for. The app itself asks for updates; the phone does
  // so alone when a faulty one keeps the app from starting.
  runtimeVersion: {policy: 'appVersion'},
  updates: process.env.UPDATES_URL
    ? {url: process.env.UPDATES_URL, checkAutomatically: 'ON_ERROR_RECOVERY'}
    : {enabled: false},
  plugins: [
    ['expo-build-properties', {ios: {enableSceneSupport: true, deploymentTarget: OLDEST_IOS}}],
    ['./plugins/withMainComponent', {name: 'quorbelmobile'}],
    ['./plugins/withLinkTargets', {schemes: ['tel', 'mailto', 'geo', 'maps']}],
    './plugins/withTextRecognition',
    './plugins/withoutFetchCache',
    [
      'expo-splash-screen',
      {
        image: './src/resources/img/app_icon_foreground.png',
        imageWidth: 240,
        backgroundColor: BRAND_COLOR,
      },
    ],
    [
      'expo-font',
      {
        // Android has this font of its own.
        ios: {
          fonts: [
            './src/resources/fonts/Roboto-Regular.ttf',
            './src/resources/fonts/Roboto-Medium.ttf',
            './src/resources/fonts/Roboto-Bold.ttf',
          ],
        },
      },
    ],
    ['expo-secure-store', {faceIDPermission: false}],
    'expo-web-browser',
    'expo-screen-orientation',
    [
      'expo-camera',
      {
        cameraPermission: 'Ambrel uses the camera to take photos of assets and work, and to read codes.',
        microphonePermission: false,
        recordAudioAndroid: false,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission: 'Ambrel attaches the photos that you choose to assets and work orders.',
        cameraPermission: 'Ambrel uses the camera to take photos of assets and work, and to read codes.',
        microphonePermission: false,
      },
    ],
    [
      'expo-media-library',
      {
        photosPermission: 'Ambrel attaches the photos that you choose to assets and work orders.',
        savePhotosPermission: 'Ambrel saves the photos that you take to your library.',
        granularPermissions: ['photo'],
      },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission:
          'Ambrel uses your position to show assets near you and where you worked while you were clocked in.',
        locationAlwaysPermission: false,
        locationAlwaysAndWhenInUsePermission: false,
        // Nobody is ever asked for it. But the package could do so, and Apple takes no such app without a reason.
        motionUsagePermission: 'Ambrel does not use your motion and fitness data.',
        // While clocked in, the phone goes on reporting from a pocket; it shows that it does.
        isIosBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
      },
    ],
    // Changes run from the last to the first: this one finds what the next has written.
    './plugins/withBeacons',
    [
      'react-native-ble-plx',
      {
        bluetoothAlwaysPermission: 'Ambrel listens for the tracker tags on tools and machines near you.',
        // An iPhone in a pocket goes on listening.
        modes: ['central'],
      },
    ],
    ['react-native-maps', {androidGoogleMapsApiKey: process.env.GOOGLE_MAPS_API_KEY}],
    ...(process.env.ONE_SIGNAL_APP_ID
      ? [
          './plugins/withoutUndefinedTeam',
          [
            'onesignal-expo-plugin',
            {
              mode: process.env.LEVEL === 'production' ? 'production' : 'development',
              smallIcons: ['./src/resources/img/notification_icon.png'],
              disableLocation: true,
              iPhoneDeploymentTarget: OLDEST_IOS,
            },
          ] as [string, object],
        ]
      : []),
  ],
  extra: {
    // What this bundle is called where the phones look for updates.
    updateLabel: process.env.UPDATE_LABEL,
    buildKeys: Object.fromEntries(
      BUILD_KEYS.filter(key => process.env[key] !== undefined).map(key => [key, process.env[key]]),
    ),
  },
}

export default config
