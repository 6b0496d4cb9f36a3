import {useApolloClient} from '@apollo/client/react'
import {usePreventRemove} from '@react-navigation/native'
import {useRef, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {refreshSearches} from '@/assets/fleet/useLivePositions'
import {findNewProblems, isVehicle, LABELS, nameWrongFields} from '@/assets/form/assetForm'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {TextInputClearable} from '@/components/TextInputClearable'
import {useAskToDiscard} from '@/components/useAskToDiscard'
import {useOneAtATime} from '@/components/useOneAtATime'
import {dialogs} from '@/platform/dialogs'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {AssetImage} from '@/uploads/AssetImage'

import {CustomNameInput} from './CustomNameInput'
import {toEventProperties} from './eventProperties'
import {AdditionalDetailsSummary, MainDetails} from './ReviewSummaries'
import type {AddAssetScreenProps} from './routes'
import {saveNewAsset} from './saveNewAsset'
import {useWizard} from './wizard'

const {createAsset, scanVin} = AnalyticsEventCatalog.events.addAsset

const askToLeavePhoto = async () =>
  (await dialogs.ask('Save without the photo?', 'It could not be uploaded.', [
    {text: 'Keep Editing', style: 'cancel'},
    {text: 'Save'},
  ])) === 1

/** The step that shows the whole asset before it is saved. */
export function Review({navigation}: AddAssetScreenProps<'Review'>) {
  const dispatch = useAppDispatch()
  const fleet = useApolloClient()
  const {form, change, creation, photo, setAdded, leaveWizard} = useWizard()
  const {isRunning: isSaving, run} = useOneAtATime()
  const [showsProblems, setShowsProblems] = useState(false)
  const problems = findNewProblems(form)
  const shown = showsProblems ? problems : {}

  // While the asset is being saved, it can't be changed. So going back then leads out of all steps.
  const ask = useAskToDiscard('Discard this asset?', isSaving)
  const isSaved = useRef(false)
  const hasLeft = useRef(false)
  usePreventRemove(isSaving, async ({data: {action}}) => {
    if (isSaved.current) navigation.dispatch(action)
    else if (hasLeft.current) navigation.getParent()?.dispatch(action)
    else if (await ask()) {
      hasLeft.current = true
      leaveWizard()
    }
  })

  const save = async () => {
    if (photo.unsent && !(await askToLeavePhoto())) return
    const added = await dispatch(saveNewAsset(form, creation))
    if (!added) return
    createAsset(toEventProperties(form))
    refreshSearches(fleet) // the list or the map below doesn't have the new asset yet
    if (hasLeft.current) {
      // If some values could not be saved, the user has already been told.
      if (added.unsaved.length === 0)
        dispatch(displayToast(`${form.assetCustomName} has been added.`, 'success'))
      return
    }
    isSaved.current = true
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
