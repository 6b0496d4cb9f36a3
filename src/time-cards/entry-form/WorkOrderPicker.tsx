import type {BranchRecord} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'
import {WorkOrdersContainer} from '@/components/work-order-list/WorkOrdersContainer'
import {Modal} from '@/ui-kit/Modal'

import {idOfBranch} from './workForm'

type Props = {
  isVisible: boolean
  cancelPress: () => void
  /** Of which the open work orders are offered first, beside those of the user. */
  selectedBranch?: Partial<BranchRecord> | null
  /** The caller hides the picker. */
  selectWorkOrder: (workOrder: WorkOrder) => void
}

/** One work order or inspection, of the user's own or of any branch. */
export function WorkOrderPicker({isVisible, cancelPress, selectedBranch, selectWorkOrder}: Props) {
  const branchId = idOfBranch(selectedBranch)
  return (
    <Modal title="Select Work Order" isVisible={isVisible} close={cancelPress} roundedEdges={false}>
      <WorkOrdersContainer defaultBranchIds={branchId ? [branchId] : []} onWorkOrderPress={selectWorkOrder} />
    </Modal>
  )
}
