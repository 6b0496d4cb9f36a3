import type {BranchRecord} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'

type Props = {
  isVisible: boolean
  cancelPress: () => void
  selectedBranch?: Partial<BranchRecord> | null
  selectWorkOrder: (workOrder: WorkOrder) => void
}

export const WorkOrderPicker = (_: Props) => null
