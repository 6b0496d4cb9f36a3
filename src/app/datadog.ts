import {BuildConfig} from '@/config/BuildConfig'
import {buildKeys} from '@/platform/buildKeys'
import {logService} from '@/platform/logService'
import type {LogServiceConfig} from '@/platform/logService.types'
import {updates} from '@/platform/updates'

export const datadogConfig: LogServiceConfig = {
  clientToken: BuildConfig.datadogClientToken,
  env: BuildConfig.level,
  applicationId: BuildConfig.datadogApplicationId,
  trackInteractions: true,
  trackResources: true,
  trackErrors: true,
  site: 'US',
  nativeCrashReportEnabled: true,
  telemetrySampleRate: 100,
  // The platform's own hosts. Requests to them are traced.
  firstPartyHosts: buildKeys.FIRST_PARTY_HOSTS?.split(',') ?? [],
  versionSuffix: buildKeys.APPCENTER_VERSION,
}

/** Starts the log service. Never rejects, because the app also runs without it. */
export async function initializeDatadog() {
  try {
    const update = await updates.getMetadata('running')
    await logService.initialize({
      ...datadogConfig,
      ...(update && {versionSuffix: `codepush.${update.label}`}),
    })
  } catch (error) {
    console.error('Failed to initialize Datadog:', error)
  }
}
