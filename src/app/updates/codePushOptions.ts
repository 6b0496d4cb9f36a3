import type {UpdateOptions} from '@/platform/updates.types'

/** Updates load in the background and run after the next start, even mandatory ones: they interrupt nobody. */
export const codePushOptions: UpdateOptions = {
  checkFrequency: 'onAppResume',
  installMode: 'onNextRestart',
  mandatoryInstallMode: 'onNextRestart',
}
