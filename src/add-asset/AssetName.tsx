import {useEffect, useRef, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getHumanizedAssetType} from '@/assets/assetHelpers'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {giveUpOnSilence} from '@/platform/giveUpOnSilence'
import {logError} from '@/platform/logError'

import {NAME_TAKEN} from './createAssetOnce'
import {CustomNameInput} from './CustomNameInput'
import type {AddAssetScreenProps} from './routes'
import {useWizard} from './wizard'

/** Nobody stands in a yard for longer, only to learn what the server will say anyway. */
const ANSWERS_WITHIN_MS = 10_000

/** A name that no other asset of the company has. */
export function AssetName({navigation}: AddAssetScreenProps<'AssetName'>) {
  const {form, creation} = useWizard()
  const [isChecking, setIsChecking] = useState(false)
  const [problem, setProblem] = useState<string>()
  const name = form.assetCustomName?.trim() ?? ''
  const latestName = useRef(name)
  useEffect(() => {
    latestName.current = name
  }, [name])

  const goOn = async () => {
    if (!name) return setProblem('Name is required.')
    setIsChecking(true)
    // Without an answer, the server judges when it gets the asset.
    const isFree = await giveUpOnSilence(ANSWERS_WITHIN_MS, () => creation.isNameFree(name)).catch(error => {
      logError('isCustomNameTaken', {error})
      return true
    })
    setIsChecking(false)
    // The answer tells nothing of what was typed meanwhile.
    if (latestName.current !== name) return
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
