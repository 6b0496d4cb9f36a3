import {useState} from 'react'
import {Text} from 'react-native'

import type {FeedEvent} from '@/activity-feed/feedEvents'
import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {PhotoButtonPanel} from '@/uploads/work-order-photos/PhotoButtonPanel'

import type {DetailsCardProps} from '../details/layout.types'
import {AddUpdateModal} from './AddUpdateModal'
import type {NoteItem} from './updateLog'
import {UpdatesContent} from './UpdatesContent'

type Props = DetailsCardProps & {feedEvents: FeedEvent[]}
type NoteForm = {workOrderId: number; note?: NoteItem}

/** The card with the log of a work order, where users also add notes and photos. */
export function UpdatesCard({workOrderId, workOrder, feedEvents}: Props) {
  const styles = useStyles()
  const [openForm, setOpenForm] = useState<NoteForm>()

  const addUpdate = () => {
    getWorkOrderTypeEvents(workOrder?.work_order_type_id).touchAddUpdate({workorder_id: workOrderId})
    setOpenForm({workOrderId})
  }

  return (
    <Card isInColumn>
      <Card.Header
        title="Updates"
        rightActionText={workOrder && 'Add Update'}
        rightActionOnPress={workOrder && addUpdate}
      />
      {workOrder ? (
        <>
          <PhotoButtonPanel workOrderId={workOrderId} workOrderTypeId={workOrder.work_order_type_id} />
          <UpdatesContent
            workOrder={workOrder}
            feedEvents={feedEvents}
            editNote={(note, ofWorkOrder) => setOpenForm({workOrderId: ofWorkOrder, note})}
          />
          {openForm && <AddUpdateModal {...openForm} close={() => setOpenForm(undefined)} />}
        </>
      ) : (
        <Text style={styles.notice}>Loading Updates ...</Text>
      )}
    </Card>
  )
}

const useStyles = surfaceStyles(colors => ({
  notice: {...typography.textM, padding: 20, color: colors.cvGray700, textAlign: 'center'},
}))
