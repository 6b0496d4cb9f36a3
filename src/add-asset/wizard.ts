import {createContext, use} from 'react'

import type {FormProps} from '@/assets/form/assetForm'
import type {AssetPhotoUpload} from '@/uploads/useAssetPhoto'

import type {AssetCreation} from './createAssetOnce'
import type {AddedAsset} from './saveNewAsset'

type Wizard = FormProps & {
  creation: AssetCreation
  photo: AssetPhotoUpload
  /** Set once the asset exists. */
  added?: AddedAsset
  setAdded: (added: AddedAsset) => void
  /** Closes all steps without a question. */
  leaveWizard: () => void
}

const Context = createContext<Wizard | undefined>(undefined)

export const WizardProvider = Context.Provider

/** What all steps to a new asset share. It lives as long as their stack. */
export function useWizard() {
  const wizard = use(Context)
  if (!wizard) throw new Error('This screen belongs to the steps to a new asset')
  return wizard
}
