import {useState} from 'react'
import {StyleSheet, Text} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'
import type {DetailsCardProps} from '@/work-orders/details/layout.types'

import {DetailsContent} from './DetailsContent'
import {DetailsLoading} from './DetailsLoading'

/** The card that tells what must be done, by whom and when. A press on a field lets the user change it. */
export function DetailsCard({navigation, workOrderId, workOrder}: DetailsCardProps) {
  const styles = useStyles()
  const [showMoreDetails, setShowMoreDetails] = useState(false)
  const events = getWorkOrderTypeEvents(workOrder?.work_order_type_id)
  const isInspection = workOrder?.work_order_type_id === WORK_ORDER_TYPE_ID.inspection

  const editDescription = () => {
    events.touchEditDescription()
    navigation.navigate('WorkOrderEditDescription', {workOrderId})
  }
  const toggleMore = () => {
    if (!showMoreDetails) events.touchShowMoreDetails({workorder_id: workOrderId})
    setShowMoreDetails(!showMoreDetails)
  }
  return (
    <Card isInColumn>
      <Card.Header
        title={isInspection ? 'Inspection Details' : 'Work Order Details'}
        rightActionText={workOrder && 'Edit Description'}
        rightActionOnPress={workOrder && editDescription}
      />
      {workOrder ? (
        <DetailsContent navigation={navigation} workOrder={workOrder} showMoreDetails={showMoreDetails} />
      ) : (
        <DetailsLoading />
      )}
      <Touchable style={styles.more} makesWay onPress={toggleMore} disabled={!workOrder}>
        <Text style={styles.moreText}>{showMoreDetails ? 'Show Less' : 'Show More'}</Text>
      </Touchable>
    </Card>
  )
}

const useStyles = surfaceStyles(colors => ({
  more: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  moreText: {...typography.textS, color: colors.primaryBlue},
}))
