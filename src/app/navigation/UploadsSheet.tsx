import {useEffect} from 'react'

import {navRef} from '@/components/navRef'
import {openWorkOrder} from '@/components/openWorkOrder'
import {WorkOrderUploads} from '@/uploads/uploads-sheet/WorkOrderUploads'
import {useWorkOrderUploadsContext} from '@/uploads/WorkOrderUploadsProvider'

/** Lists the photos that are being uploaded, in a sheet above any screen. */
export function UploadsSheet() {
  const {bottomSheetModalRef} = useWorkOrderUploadsContext()

  // The sheet belongs to no screen. If it stayed open, it would cover the screen that a notification opens.
  useEffect(
    () => navRef.addListener('state', () => bottomSheetModalRef.current?.setModalVisible(false)),
    [bottomSheetModalRef],
  )
  return <WorkOrderUploads setRef={bottomSheetModalRef} openWorkOrder={id => openWorkOrder(navRef, id)} />
}
