import {useEffect} from 'react'

import {navRef} from '@/components/navRef'
import {openWorkOrder} from '@/components/openWorkOrder'
import {WorkOrderUploads} from '@/uploads/task-photos/WorkOrderUploads'
import {useWorkOrderUploadsContext} from '@/uploads/task-photos/WorkOrderUploadsProvider'

/** All photos on their way to tasks, above whatever is open. */
export function UploadsSheet() {
  const {bottomSheetModalRef} = useWorkOrderUploadsContext()

  // It belongs to no screen, and must not cover the one that a notification opens.
  useEffect(
    () => navRef.addListener('state', () => bottomSheetModalRef.current?.setModalVisible(false)),
    [bottomSheetModalRef],
  )
  return <WorkOrderUploads setRef={bottomSheetModalRef} openWorkOrder={id => openWorkOrder(navRef, id)} />
}
