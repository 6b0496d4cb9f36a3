import {usePreventRemove} from '@react-navigation/native'
import {useRef, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {findNewProblems, isVehicle, LABELS, nameWrongFields} from '@/assets/form/assetForm'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {TextInputClearable} from '@/components/TextInputClearable'
import {useOneAtATime} from '@/components/useOneAtATime'
import {dialogs} from '@/platform/dialogs'
import {useAppDispatch} from '@/store/hooks'
import {AssetImage} from '@/uploads/AssetImage'

import {CustomNameInput} from './CustomNameInput'
import {toEventProperties} from './eventProperties'
import {AdditionalDetailsSummary, MainDetails} from './ReviewSummaries'
import type {AddAssetScreenProps} from './routes'
import {saveNewAsset} from './saveNewAsset'
import {useWizard} from './wizard'

const {createAsset, scanVin} = AnalyticsEventCatalog.events.addAsset

const askToLeavePhoto = async () =>
  (await dialogs.ask('Save without the photo?', 'It has not been uploaded yet.', [
    {text: 'Keep Editing', style: 'cancel'},
    {text: 'Save'},
  ])) === 1

/** All of the new asset before it is saved. */
export function Review({navigation}: AddAssetScreenProps<'Review'>) {
  const dispatch = useAppDispatch()
  const {form, change, creation, photo, setAdded} = useWizard()
  const {isRunning: isSaving, run} = useOneAtATime()
  const [showsProblems, setShowsProblems] = useState(false)
  const problems = findNewProblems(form)
  const shown = showsProblems ? problems : {}

  // Nobody leaves before it is known whether there is an asset.
  const isSaved = useRef(false)
  usePreventRemove(isSaving, ({data: {action}}) => {
    if (isSaved.current) navigation.dispatch(action)
  })

  const save = async () => {
    const isWanted = !photo.unsent || (await askToLeavePhoto())
    const added = isWanted ? await dispatch(saveNewAsset(form, creation)) : undefined
    if (!added) return
    isSaved.current = true
    createAsset(toEventProperties(form))
    setAdded(added)
    navigation.reset({index: 0, routes: [{name: 'AssetAdded', params: {assetId: added.assetId}}]})
  }
  const pressSave = () => {
    setShowsProblems(true)
    if (!nameWrongFields(problems)) void run(save)
  }
  const scan = () => {
    scanVin()
    navigation.navigate('Scanner')
  }
  return (
    <ContentWrapper
      progress={1}
      buttonText="Save"
      buttonOnPress={pressSave}
      buttonDisabled={photo.uploading !== undefined}
      showLoadingOverlay={isSaving}
      failure={nameWrongFields(shown)}
      hasHomeButton={false}
    >
      <AssetImage assetTypeId={form.assetTypeId} value={form.assetImage} photo={photo} />
      <CustomNameInput problem={shown.assetCustomName} />
      {isVehicle(form) && (
        <TextInputClearable
          label={LABELS.assetVin}
          value={form.assetVin ?? ''}
          onChangeText={assetVin => change({assetVin})}
          errorText={shown.assetVin}
          autoCapitalize="characters"
          action={{icon: 'barcode-scan', name: 'Scan VIN', onPress: scan, testID: 'vin-input-right-icon'}}
          testID="vin-input"
        />
      )}
      <MainDetails form={form} onAdd={() => navigation.navigate('AssetDetails')} />
      <AdditionalDetailsSummary form={form} onAdd={() => navigation.navigate('AdditionalDetails')} />
    </ContentWrapper>
  )
}
