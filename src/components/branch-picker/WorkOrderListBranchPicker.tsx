import {useState} from 'react'
import {View} from 'react-native'
import {Divider, List, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {COLUMN} from '@/ui-kit/column'
import {ArrowRightSLineIcon} from '@/ui-kit/icons/iconKit'
import {notePress} from '@/ui-kit/modals/focus'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {BranchPicker} from './BranchPicker'

type Props = {
  selectedBranches: number[]
  setSelectedBranches: (branchIds: number[]) => void
  shouldFetchThirdPartyMSP?: boolean
}

const StyledViewCount = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.sm}px;
`

/** The branch filter above a list. */
export function WorkOrderListBranchPicker({
  selectedBranches,
  setSelectedBranches,
  shouldFetchThirdPartyMSP,
}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const {colors, spacing} = useAppTheme()

  const drawCount = () => (
    <StyledViewCount>
      <Text>{selectedBranches.length} selected</Text>
      <ArrowRightSLineIcon width={26} height={26} fill={colors.secondary} />
    </StyledViewCount>
  )
  const drawToggle = () => (
    <View style={COLUMN}>
      <Divider />
      <List.Item
        title="Branch:"
        accessibilityRole="button"
        onPress={event => {
          notePress(event)
          setIsOpen(true)
        }}
        right={drawCount}
        style={{paddingRight: spacing.sm}} // the arrow is narrower than its box
      />
      <Divider />
    </View>
  )
  return (
    <BranchPicker.BranchPickerModal
      toggle={drawToggle}
      isVisible={isOpen}
      closeModal={() => setIsOpen(false)}
      multiSelect
      showMSPBranches={shouldFetchThirdPartyMSP}
      selectedBranches={selectedBranches}
      setSelectedBranches={branches => setSelectedBranches(branches.map(({branch_id}) => branch_id))}
    />
  )
}
