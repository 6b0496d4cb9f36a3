import {createContext, use} from 'react'

import type {FormProps} from '@/assets/form/assetForm'
import type {AssetPhotoUpload} from '@/uploads/useAssetPhoto'

import type {AssetCreation} from './createAssetOnce'
import type {AddedAsset} from './saveNewAsset'

type Wizard = FormProps & {
  creation: AssetCreation
  photo: AssetPhotoUpload
  /** Set after the asset was created. */
  added?: AddedAsset
  setAdded: (added: AddedAsset) => void
  /** Closes all steps without a question. */
  leaveWizard: () => void
}

const Context = createContext<Wizard | undefined>(undefined)

export const WizardProvider = Context.Provider

/** Returns what all steps to a new asset share. It exists as long as these steps are open. */
export function useWizard() {
  const wizard = use(Context)
  if (!wizard) throw new Error('This screen belongs to the steps to a new asset')
  return wizard
}
