import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {AdditionalDetails} from '@/assets/form/AdditionalDetails'
import {findNewProblems, nameWrongFields} from '@/assets/form/assetForm'
import {ContentWrapper} from '@/assets/form/ContentWrapper'

import type {AddAssetScreenProps} from './routes'
import {useWizard} from './wizard'

export function AddAssetAdditionalDetails({navigation}: AddAssetScreenProps<'AdditionalDetails'>) {
  const {form, change} = useWizard()
  const [showsProblems, setShowsProblems] = useState(false)
  // The name and the VIN are entered on other screens.
  const {assetCustomName: _, assetVin: __, ...problems} = findNewProblems(form)
  const wrong = nameWrongFields(problems)

  const save = () => {
    AnalyticsEventCatalog.events.addAsset.saveAdditionalDetails()
    setShowsProblems(true)
    if (!wrong) navigation.goBack()
  }
  return (
    <ContentWrapper
      progress={0}
      buttonText="Save"
      buttonOnPress={save}
      failure={showsProblems ? wrong : undefined}
    >
      <AdditionalDetails form={form} change={change} problems={showsProblems ? problems : {}} isNew />
    </ContentWrapper>
  )
}
