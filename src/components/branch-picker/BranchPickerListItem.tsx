import {memo, type ReactNode} from 'react'

import type {BranchRecord} from '@/api-types/people'
import {CheckRow} from '@/components/modals/CheckRow'

import {formatThirdPartyBranchName} from './branchRules'

type Props = {
  branch: BranchRecord
  isMSP?: boolean
  isSelected: boolean
  onPressBranch: (branch: BranchRecord) => void
  right?: (isSelected: boolean) => ReactNode
  hideDivider?: boolean
}

export const BranchPickerListItem = memo(function BranchPickerListItem({
  branch,
  isMSP,
  isSelected,
  onPressBranch,
  right,
  hideDivider,
}: Props) {
  return (
    <CheckRow
      label={isMSP ? formatThirdPartyBranchName(branch) : branch.name}
      isChecked={isSelected}
      onPress={() => onPressBranch(branch)}
      mark={right?.(isSelected) ?? null}
      hideDivider={hideDivider}
      testID={`branch-picker-list-item-${branch.branch_id}`}
    />
  )
})
