import type {ExpoConfig} from 'expo/config'

/** The environment variables that a build reads. The README explains each of them. */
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
// The oldest iOS that Expo supports. The app and its extension for push notifications need the same value.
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
    // Follows the phone's light or dark mode. Android does so without this setting.
    userInterfaceStyle: 'automatic',
    config: {usesNonExemptEncryption: false},
    // expo-file-system can look at the free disk space, so Apple requires a reason. Its prebuilt version contains none.
    // E174.1 means: to find out whether there is enough space for a file.
    privacyManifests: {
      NSPrivacyAccessedAPITypes: [
        {
          NSPrivacyAccessedAPIType: 'NSPrivacyAccessedAPICategoryDiskSpace',
          NSPrivacyAccessedAPITypeReasons: ['E174.1'],
        },
      ],
    },
  },
  android: {
    package: 'com.corvane.ambrel',
    // A backup would copy the signed-in user's session to other phones.
    allowBackup: false,
    // The sign-in page returns to the app through this scheme. iPhones register their bundle identifier automatically.
    scheme: 'com.corvane.ambrel',
    // While the user is clocked in, background tasks run that must survive a restart of the phone. Android refuses them
    // without this permission.
    permissions: ['android.permission.RECEIVE_BOOT_COMPLETED'],
    // Expo's template requests this permission, but only its developer menu needs it.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    adaptiveIcon: {
      foregroundImage: './src/resources/img/app_icon_foreground.png',
      backgroundColor: BRAND_COLOR,
    },
  },
  web: {bundler: 'metro', output: 'single', favicon: './src/resources/img/app_icon.png'},
  experiments: {reactCompiler: true},
  // An update runs only in the store version that it was made for. Normally the app's own code checks for updates. If a
  // faulty update prevents the app from starting, the native code checks for a new one (ON_ERROR_RECOVERY).
  runtimeVersion: {policy: 'appVersion'},
  updates: process.env.UPDATES_URL
    ? {url: process.env.UPDATES_URL, checkAutomatically: 'ON_ERROR_RECOVERY'}
    : {enabled: false},
  plugins: [
    ['expo-build-properties', {ios: {enableSceneSupport: true, deploymentTarget: OLDEST_IOS}}],
    ['./plugins/withMainComponent', {name: 'quorbelmobile'}],
    ['./plugins/withLinkTargets', {schemes: ['tel', 'mailto', 'geo', 'maps']}],
    ['./plugins/withoutActivityRestarts', {changes: ['navigation', 'fontScale', 'fontWeightAdjustment']}],
    './plugins/withTextRecognition',
    './plugins/withTaskService',
    './plugins/withHttpClient',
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
        // Android phones already have this font.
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
        // For the chat with customer support, not for the camera. This entry must stand before expo-image-picker, whose
        // `false` removes the text: Expo runs the plugins from the last to the first.
        microphonePermission: 'Ambrel uses the microphone when you dictate a message to customer support.',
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
        // Otherwise, users who allow only some photos are asked after each start whether to allow more. They can choose
        // any other photo beside the camera roll.
        preventAutomaticLimitedAccessAlert: true,
      },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission:
          'Ambrel uses your position to show assets near you and where you worked while you were clocked in.',
        locationAlwaysPermission: false,
        locationAlwaysAndWhenInUsePermission: false,
        // The app never asks for this permission. But the package contains code that could, so Apple requires a text.
        motionUsagePermission: 'Ambrel does not use your motion and fitness data.',
        // While the user is clocked in, the phone reports its position also in the background, and shows that it does.
        isIosBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
        androidForegroundServiceIcon: './src/resources/img/notification_icon.png',
      },
    ],
    // Must stand before react-native-ble-plx: Expo runs the plugins from the last to the first, and withBeacons changes
    // what react-native-ble-plx has written.
    './plugins/withBeacons',
    [
      'react-native-ble-plx',
      {
        bluetoothAlwaysPermission: 'Ambrel listens for the tracker tags on tools and machines near you.',
        // Lets iPhones receive Bluetooth signals also in the background.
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
    // The name of this bundle on the update server.
    updateLabel: process.env.UPDATE_LABEL,
    buildKeys: Object.fromEntries(
      BUILD_KEYS.filter(key => process.env[key] !== undefined).map(key => [key, process.env[key]]),
    ),
  },
}

export default config
