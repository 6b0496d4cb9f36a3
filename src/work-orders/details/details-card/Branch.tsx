import {useState} from 'react'
import {StyleSheet} from 'react-native'

import {refusalOf} from '@/api/request/ApiError'
import type {WorkOrder} from '@/api-types/workOrders'
import {BranchPicker} from '@/components/branch-picker/BranchPicker'
import {DetailLineItem} from '@/components/DetailLineItem'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'

import {saveField} from '../saveField'

const NOT_SAVED = 'There was an error while updating the branch.'

/** Shows the branch where the work is done. A press lets the user change it. */
export function Branch({workOrder: {id, branch}}: {workOrder: WorkOrder}) {
  const dispatch = useAppDispatch()
  const {cvGray800} = useSurface()
  const [isOpen, setIsOpen] = useState(false)

  /** Saves the branch. Resolves to whether the picker may close. */
  const save = async (branch_id: number) => {
    try {
      await dispatch(saveField(id, {branch_id}))
      return true
    } catch (error) {
      logError('saveBranch', {error, context: {workOrderId: id}})
      dispatch(displayToast(refusalOf(error) ?? NOT_SAVED, 'error'))
      return false
    }
  }
  return (
    <BranchPicker.BranchPickerModal
      toggle={() => (
        <DetailLineItem
          label="Branch"
          value={branch?.name || 'Select'}
          onPress={() => setIsOpen(true)}
          hideBottomBorder
          containerStyle={styles.row}
          labelStyle={[styles.label, {color: cvGray800}]}
          valueStyle={styles.value}
        />
      )}
      isVisible={isOpen}
      closeModal={() => setIsOpen(false)}
      selectedBranches={branch ? [branch.branch_id] : undefined}
      setSelectedBranches={([chosen]) => save(chosen.branch_id)}
      showMSPBranches
    />
  )
}

const styles = StyleSheet.create({
  row: {height: 50, paddingHorizontal: 15},
  label: {fontSize: normalizeText(12), fontWeight: '600'},
  value: {fontSize: normalizeText(12)},
})
