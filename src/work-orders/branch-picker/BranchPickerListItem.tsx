import {memo, type ReactNode} from 'react'
import {Divider, List} from 'react-native-paper'

import type {BranchRecord} from '@/api-types/people'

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
    <>
      <List.Item
        title={isMSP ? formatThirdPartyBranchName(branch) : branch.name}
        titleNumberOfLines={2}
        onPress={() => onPressBranch(branch)}
        right={right && (() => right(isSelected))}
        accessibilityRole="checkbox"
        accessibilityState={{checked: isSelected}}
        aria-checked={isSelected}
        testID={`branch-picker-list-item-${branch.branch_id}`}
      />
      {!hideDivider && <Divider />}
    </>
  )
})
