import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {AssetDetails} from '@/assets/form/AssetDetails'
import {ContentWrapper} from '@/assets/form/ContentWrapper'

import type {AddAssetScreenProps} from './routes'
import {useWizard} from './wizard'

export function AddAssetDetails({navigation}: AddAssetScreenProps<'AssetDetails'>) {
  const {form, change} = useWizard()
  const save = () => {
    AnalyticsEventCatalog.events.addAsset.saveAssetDetails()
    navigation.goBack()
  }
  return (
    <ContentWrapper progress={0} buttonText="Save" buttonOnPress={save}>
      <AssetDetails form={form} change={change} />
    </ContentWrapper>
  )
}
