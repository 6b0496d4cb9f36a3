import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {CORVANE_COMPANY_ID} from '@/config/constants'
import {useAuth} from '@/identity/useAuth'
import {Card} from '@/ui-kit/Card'

import type {DetailsCardProps} from '../layout.types'
import {AssetDataContent} from './AssetDataContent'

/** The card with what a mechanic needs to know about the machine. */
export function AssetDataCard(props: DetailsCardProps) {
  const {navigation, workOrder} = props
  const hasKnowledgeBase = useAuth().user?.company_id === CORVANE_COMPANY_ID

  const openKnowledgeBase = () => {
    if (!workOrder) return
    const {id, asset, work_order_type_id} = workOrder
    getWorkOrderTypeEvents(work_order_type_id).touchKnowledgeBase({workorder_id: id})
    navigation.navigate('WorkOrderKnowledgeBase', {
      make: asset?.make?.name ?? undefined,
      model: asset?.model ?? undefined,
      workOrderId: id,
    })
  }

  return (
    <Card isInColumn>
      <Card.Header
        title="Asset Data"
        rightActionText={hasKnowledgeBase ? 'Knowledge Base' : undefined}
        rightActionOnPress={hasKnowledgeBase ? openKnowledgeBase : undefined}
      />
      <AssetDataContent {...props} />
    </Card>
  )
}
