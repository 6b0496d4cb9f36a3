import type {AssetRecord} from '@/api-types/assets'
import type {AssetDetailsNavigation} from '@/assets/details/routes'

import {AssetDetailLineItem} from './AssetDetailLineItem'
import {Section} from './Section'

type Props = {asset: AssetRecord; navigation: AssetDetailsNavigation}

/** The machine's make, model, category and class. */
export const AssetInfoV2 = ({asset, navigation}: Props) => (
  <Section
    title="ASSET DETAILS"
    onEdit={() => navigation.navigate('EditPrimaryDetails', {assetId: asset.asset_id})}
  >
    <AssetDetailLineItem title="Make" description={asset.make?.name} />
    <AssetDetailLineItem title="Model" description={asset.equipment_model?.name || asset.model} />
    <AssetDetailLineItem title="Category" description={asset.category?.name} />
    <AssetDetailLineItem title="Class" description={asset.equipment_class?.name} />
  </Section>
)
