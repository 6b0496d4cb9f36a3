import {DrawerItem} from '@react-navigation/drawer'
import {StyleSheet, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {WorkOrderUploadsStatusIcon} from '@/uploads/uploads-sheet/WorkOrderUploadsStatusIcon'
import {useWorkOrderUploadsContext} from '@/uploads/WorkOrderUploadsProvider'

import {DrawerLabel} from './DrawerLabel'

/** The drawer entry that opens the list of photo uploads. Its icon shows their status. */
export function WorkOrderUploadsLabel() {
  const {bottomSheetModalRef, status} = useWorkOrderUploadsContext()
  const open = () => {
    AnalyticsEventCatalog.events.taskListPhotoUploads.touchWorkOrderUploads()
    bottomSheetModalRef.current?.setModalVisible(true)
  }
  return (
    <DrawerItem
      label={({color}) => (
        <View style={styles.row}>
          <DrawerLabel title="Work Order Uploads" color={color} />
          <WorkOrderUploadsStatusIcon status={status} />
        </View>
      )}
      onPress={open}
      testID="work-order-uploads-label"
    />
  )
}

const styles = StyleSheet.create({
  // The icon is higher than a line of text. The negative margin keeps this entry as high as the others.
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginVertical: -4},
})
