import {useUpcomingServices} from '@/api/queries/services'
import type {AssetStatusRecord} from '@/api-types/assets'
import {ServiceIntervals} from '@/assets/details/ServiceIntervals'
import type {Navigation} from '@/components/canOpen'
import {DetailLineItem} from '@/components/DetailLineItem'
import {openWorkOrder} from '@/components/openWorkOrder'
import {CORVANE_COMPANY_ID} from '@/config/constants'
import {useAuth} from '@/identity/useAuth'

import {Section} from './Section'

type Props = {assetId: number; assetStatus?: AssetStatusRecord; navigation: Navigation}

/** The section with the machine's inventory status and its next services. */
export function AssetService({assetId, assetStatus, navigation}: Props) {
  const isCorvane = useAuth().user?.company_id === CORVANE_COMPANY_ID
  const services = useUpcomingServices(assetId)
  return (
    <Section title="SERVICE">
      {isCorvane && <DetailLineItem label="Inventory Status" value={assetStatus?.asset_inventory_status} />}
      <ServiceIntervals
        assetId={assetId}
        services={services}
        onNavigateToWorkOrder={id => openWorkOrder(navigation, id)}
      />
    </Section>
  )
}
