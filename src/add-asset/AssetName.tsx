import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getHumanizedAssetType} from '@/assets/assetHelpers'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {logError} from '@/platform/logError'
import {withIdleTimeout} from '@/platform/withIdleTimeout'

import {NAME_TAKEN} from './createAssetOnce'
import {CustomNameInput} from './CustomNameInput'
import type {AddAssetScreenProps} from './routes'
import {useWizard} from './wizard'

/** How long to wait for the check of the name. The server checks it again anyway when the asset is saved. */
const ANSWERS_WITHIN_MS = 10_000

/** The step for the name. No other asset of the company may have it. */
export function AssetName({navigation}: AddAssetScreenProps<'AssetName'>) {
  const {form, creation} = useWizard()
  const [isChecking, setIsChecking] = useState(false)
  const [problem, setProblem] = useState<string>()
  const name = form.assetCustomName?.trim() ?? ''

  const goOn = async () => {
    if (!name) return setProblem('Name is required.')
    setIsChecking(true)
    // Without an answer, the name counts as free: the server checks it again when it gets the asset.
    const isFree = await withIdleTimeout(ANSWERS_WITHIN_MS, () => creation.isNameFree(name)).catch(error => {
      logError('isCustomNameTaken', {error})
      return true
    })
    setIsChecking(false)
    setProblem(isFree ? undefined : NAME_TAKEN)
    if (!isFree || !navigation.isFocused()) return
    AnalyticsEventCatalog.events.addAsset.assetNameNextStep({custom_name: name})
    navigation.navigate('Review')
  }
  return (
    <ContentWrapper
      progress={0.5}
      title={`Give your ${getHumanizedAssetType(form.assetTypeId).toLowerCase()} a name`}
      buttonText="Next"
      buttonOnPress={() => void goOn()}
      buttonDisabled={!name}
      showLoadingOverlay={isChecking}
    >
      <CustomNameInput problem={problem} autoFocus returnKeyType="next" onSubmitEditing={() => void goOn()} />
    </ContentWrapper>
  )
}
