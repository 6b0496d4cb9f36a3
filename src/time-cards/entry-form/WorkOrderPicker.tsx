import type {BranchRecord} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'
import {WorkOrdersContainer} from '@/components/work-order-list/WorkOrdersContainer'
import {Modal} from '@/ui-kit/Modal'

import {idOfBranch} from './workForm'

type Props = {
  isVisible: boolean
  cancelPress: () => void
  /** The branch whose open work orders are offered until the user chooses other branches. */
  selectedBranch?: Partial<BranchRecord> | null
  /** Called with the choice. The caller must hide the picker. */
  selectWorkOrder: (workOrder: WorkOrder) => void
}

/** Lets the user choose a work order or an inspection: one of their own, or one of any branch. */
export function WorkOrderPicker({isVisible, cancelPress, selectedBranch, selectWorkOrder}: Props) {
  const branchId = idOfBranch(selectedBranch)
  return (
    <Modal title="Select Work Order" isVisible={isVisible} close={cancelPress} roundedEdges={false}>
      <WorkOrdersContainer defaultBranchIds={branchId ? [branchId] : []} onWorkOrderPress={selectWorkOrder} />
    </Modal>
  )
}
