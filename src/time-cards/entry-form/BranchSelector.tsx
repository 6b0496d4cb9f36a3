import type {BranchRecord} from '@/api-types/people'

import {useBranches} from '../queries/work'
import {Picker, SubLabel} from './Picker'

type Props = {
  isVisible: boolean
  onBranchSelect: (branch: BranchRecord) => void
  onCancel: () => void
}

/** Lets the user choose one of the company's active branches. */
export function BranchSelector({isVisible, onBranchSelect, onCancel}: Props) {
  const {data = [], isFetching, refetch} = useBranches()
  return (
    <Picker
      title="Select Branch"
      isVisible={isVisible}
      onCancel={onCancel}
      data={data}
      isPending={isFetching}
      load={async () => !(await refetch()).isError}
      failureText="The branches could not be loaded."
      noDataMessage="There are no branches available."
      keyExtractor={({id, branch_id}) => String(id ?? branch_id)}
      searchTextsOf={({name, abbreviation}) => [name, abbreviation]}
      renderLabel={({name}) => name}
      renderSubLabel={({abbreviation}) => <SubLabel text={abbreviation} />}
      onItemPress={onBranchSelect}
    />
  )
}
