import type {UpdateOptions} from '@/platform/updates.types'

/** Updates come in unnoticed and run from the next start on, mandatory ones too: nobody is interrupted at work. */
export const codePushOptions: UpdateOptions = {
  checkFrequency: 'onAppResume',
  installMode: 'onNextRestart',
  mandatoryInstallMode: 'onNextRestart',
}
