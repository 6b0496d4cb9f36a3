import type {ReactElement, ReactNode} from 'react'
import {ActivityIndicator, Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import type {BranchRecord} from '@/api-types/people'
import {PaperHeaderSearchbar} from '@/assets/PaperHeader'
import {Modal} from '@/ui-kit/Modal'

import {BranchPickerList, type BranchSection} from './BranchPickerList'
import {useBranchPicker} from './useBranchPicker'

type Props = {
  /** Draws what opens the picker; it stands where the picker is written. */
  toggle: () => ReactElement
  isVisible: boolean
  closeModal: () => void
  selectedBranches?: number[]
  /** Receives the records of the chosen branches, in the order in which they were chosen. */
  setSelectedBranches: (branches: BranchRecord[]) => void
  multiSelect?: boolean
  showMSPBranches?: boolean
  listItemRight?: (isSelected: boolean) => ReactNode
}

const StyledViewSearch = styled.View`
  margin: ${({theme}) => theme.spacing.md}px;
`
const StyledViewNotice = styled.View`
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.lg}px;
`

function BranchPickerModal({
  toggle,
  isVisible,
  closeModal,
  selectedBranches,
  setSelectedBranches,
  multiSelect,
  showMSPBranches,
  listItemRight,
}: Props) {
  const picker = useBranchPicker({
    selectedBranchIDs: selectedBranches,
    includeMSP: showMSPBranches,
    allowMultiple: multiSelect,
  })
  const {companyBranches, mspBranches, selectedOptions, searchQuery, setSearchQuery} = picker

  const sections: BranchSection[] = []
  if (companyBranches) sections.push({title: 'Company Branches', branches: companyBranches})
  if (mspBranches) sections.push({title: 'MSP Branches', branches: mspBranches, isMSP: true})
  const isNothingFound = searchQuery !== '' && sections.every(({branches}) => branches.length === 0)

  const apply = () => {
    setSelectedBranches(selectedOptions)
    closeModal()
  }
  return (
    <>
      {toggle()}
      <Modal title="Branches" isVisible={isVisible} close={closeModal} onHide={() => setSearchQuery('')}>
        <StyledViewSearch>
          <PaperHeaderSearchbar
            placeholder="Search for a branch"
            value={searchQuery}
            onChangeText={setSearchQuery}
            testID="branch-picker-search-bar"
          />
        </StyledViewSearch>
        {picker.retry && (
          <StyledViewNotice>
            <Text>The branches could not be loaded.</Text>
            <Button mode="outlined" onPress={picker.retry}>
              Try again
            </Button>
          </StyledViewNotice>
        )}
        {isNothingFound && !picker.isLoading && (
          <StyledViewNotice>
            <Text>No branch has this name.</Text>
          </StyledViewNotice>
        )}
        <BranchPickerList
          sections={sections}
          accordion={mspBranches !== undefined}
          selectedBranches={selectedOptions}
          onPressBranch={picker.handleSelect}
          listItemRight={listItemRight}
          query={searchQuery}
          ListEmptyComponent={picker.isLoading ? <ActivityIndicator accessibilityLabel="Loading" /> : null}
        />
        <Modal.ActionButton
          title="Apply"
          disabled={selectedOptions.length === 0 || picker.isIncomplete}
          onPress={apply}
        />
      </Modal>
    </>
  )
}

/** The one way to choose branches. It changes nothing itself: the chosen ones go to its caller. */
export const BranchPicker = {BranchPickerModal}

export default BranchPicker
