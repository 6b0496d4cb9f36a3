import {fetchWorkCodes} from '@/api/thunks/timeTracking'
import type {WorkCode} from '@/api-types/time'
import {useAppSelector} from '@/store/hooks'

import {Picker, SubLabel} from './Picker'

type Props = {
  isVisible: boolean
  onWorkCodeSelect: (workCode: WorkCode) => void
  onCancel: () => void
  selectedJobId?: number
  branchId?: number | null
}

/** What the company lets its people book at a branch and on a job. */
export function WorkCodePicker({isVisible, onWorkCodeSelect, onCancel, selectedJobId, branchId}: Props) {
  const {workCodes, fetching} = useAppSelector(({workOrders}) => workOrders.workCodes)
  return (
    <Picker
      title="Select Code"
      isVisible={isVisible}
      onCancel={onCancel}
      data={workCodes}
      isPending={fetching}
      load={() => fetchWorkCodes({branch_id: branchId ?? undefined, job_id: selectedJobId})}
      failureText="The work codes could not be loaded."
      noDataMessage="There are no codes available."
      keyExtractor={({work_code_id}) => String(work_code_id)}
      searchTextsOf={({name, custom_id}) => [name, custom_id]}
      renderLabel={({name}) => name}
      renderSubLabel={({custom_id}) => <SubLabel text={custom_id} />}
      onItemPress={onWorkCodeSelect}
    />
  )
}
