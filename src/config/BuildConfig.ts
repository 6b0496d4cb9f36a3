import {buildKeys} from '@/platform/buildKeys'

/** The settings of this build. A setting that the build leaves out is undefined: the app has no default values. */
export const BuildConfig = {
  level: buildKeys.LEVEL,
  apiUrl: buildKeys.API_URL,
  cdnUrl: buildKeys.CDN_URL,
  contractsUrl: buildKeys.CONTRACTS_URL,
  uploadSigningUrl: buildKeys.UPLOAD_SIGNING_URL,
  quorbelUrl: buildKeys.QUORBEL_URL,
  auth0ClientId: buildKeys.AUTH0_CLIENT_ID,
  auth0Domain: buildKeys.AUTH0_DOMAIN,
  googleMapsUrl: buildKeys.GOOGLE_MAPS_URL,
  googleMapsApiKey: buildKeys.GOOGLE_MAPS_API_KEY,
  oneSignalAppId: buildKeys.ONE_SIGNAL_APP_ID,
  topicsApiUrl: buildKeys.TOPICS_API_URL,
  topicsSseUrl: buildKeys.TOPICS_SSE_URL,
  nzContractOverrideUrl: buildKeys.NZ_CONTRACT_OVERRIDE_URL,
  launchdarklyMobileKey: buildKeys.LAUNCHDARKLY_MOBILE_KEY,
  datadogApplicationId: buildKeys.DATADOG_APPLICATION_ID,
  datadogClientToken: buildKeys.DATADOG_CLIENT_TOKEN,
} as const
