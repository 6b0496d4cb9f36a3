import {fetchWorkCodes} from '@/api/thunks/jobsAndWorkCodes'
import type {WorkCode} from '@/api-types/time'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {idOfCode} from '../workLabels'
import {Picker, SubLabel} from './Picker'

type Props = {
  isVisible: boolean
  onWorkCodeSelect: (workCode: WorkCode) => void
  onCancel: () => void
  selectedJobId?: number
  branchId?: number | null
  /** Whether the company shows `joined_code` instead of `custom_id`. */
  isUsingJoinedCodes?: boolean
}

/** Lets the user choose a work code that can be booked at this branch and on this job. */
export function WorkCodePicker({
  isVisible,
  onWorkCodeSelect,
  onCancel,
  selectedJobId,
  branchId,
  isUsingJoinedCodes = false,
}: Props) {
  const dispatch = useAppDispatch()
  const {workCodes, fetching} = useAppSelector(({workOrders}) => workOrders.workCodes)
  return (
    <Picker
      title="Select Code"
      isVisible={isVisible}
      onCancel={onCancel}
      data={workCodes}
      isPending={fetching}
      load={() => dispatch(fetchWorkCodes({branch_id: branchId ?? undefined, job_id: selectedJobId}))}
      failureText="The work codes could not be loaded."
      noDataMessage="There are no codes available."
      keyExtractor={({work_code_id}) => String(work_code_id)}
      searchTextsOf={code => [code.name, idOfCode(code, isUsingJoinedCodes)]}
      renderLabel={({name}) => name}
      renderSubLabel={code => <SubLabel text={idOfCode(code, isUsingJoinedCodes)} />}
      onItemPress={onWorkCodeSelect}
    />
  )
}
