import type {ReactElement, ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'

import type {BranchRecord} from '@/api-types/people'
import {ListSpinner} from '@/components/modals/ListSpinner'
import {PickerNotice} from '@/components/modals/PickerNotice'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {Search} from '@/components/modals/Search'
import {useOneAtATime} from '@/components/useOneAtATime'
import {Modal} from '@/ui-kit/Modal'

import {BranchPickerList, type BranchSection} from './BranchPickerList'
import {useBranchPicker} from './useBranchPicker'

type Props = {
  /** Draws the element that opens the picker. It appears where the picker is placed. */
  toggle: () => ReactElement
  isVisible: boolean
  closeModal: () => void
  selectedBranches?: number[]
  /**
   * Called with the records of the chosen branches, in the order in which the user chose them. With `multiSelect`, a
   * branch whose list could not be loaded has only an id. The picker stays open if this resolves to false.
   */
  setSelectedBranches: (branches: BranchRecord[]) => void | Promise<boolean>
  multiSelect?: boolean
  showMSPBranches?: boolean
  listItemRight?: (isSelected: boolean) => ReactNode
}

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
  const {isRunning: isApplying, run} = useOneAtATime()
  const {companyBranches, mspBranches, selectedOptions, searchQuery, setSearchQuery} = picker

  const sections: BranchSection[] = []
  if (companyBranches) sections.push({title: 'Company Branches', branches: companyBranches})
  if (mspBranches) sections.push({title: 'MSP Branches', branches: mspBranches, isMSP: true})
  const emptyText = searchQuery ? 'No branch has this name.' : 'There are no branches.'

  const apply = async () => {
    if ((await setSelectedBranches(selectedOptions)) !== false) closeModal()
  }
  return (
    <>
      {toggle()}
      <Modal title="Branches" isVisible={isVisible} close={closeModal} onHide={() => setSearchQuery('')}>
        <Search
          placeholder="Search for a branch"
          value={searchQuery}
          onChangeText={setSearchQuery}
          testID="branch-picker-search-bar"
        />
        <View style={styles.list}>
          <BranchPickerList
            sections={sections}
            accordion={mspBranches !== undefined}
            selectedBranches={selectedOptions}
            onPressBranch={picker.handleSelect}
            listItemRight={listItemRight}
            query={searchQuery}
            ListHeaderComponent={
              picker.retry && (
                <PickerTryAgain text="The branches could not be loaded." onPress={picker.retry} />
              )
            }
            ListEmptyComponent={picker.isLoading || picker.retry ? null : <PickerNotice text={emptyText} />}
          />
          {picker.isLoading && <ListSpinner />}
        </View>
        <Modal.ActionButton
          title="Apply"
          disabled={selectedOptions.length === 0 || isApplying}
          onPress={() => void run(apply)}
        />
      </Modal>
    </>
  )
}

/** The picker for one or more branches. It saves nothing: the chosen branches go to the caller. */
export const BranchPicker = {BranchPickerModal}

export default BranchPicker

const styles = StyleSheet.create({list: {flex: 1}})
