import {type Dispatch, type SetStateAction, useRef, useState} from 'react'
import {Keyboard, type ScrollView, StyleSheet} from 'react-native'

import {AssetLinkConnected} from '@/assets/details/AssetLink'
import {useActivityContext} from '@/components/ActivityProvider'
import {BranchPicker} from '@/components/branch-picker/BranchPicker'
import {DatePicker} from '@/components/DatePicker'
import {DetailLineItem} from '@/components/DetailLineItem'
import {CheckRow} from '@/components/modals/CheckRow'
import {dateTimePicker} from '@/platform/dateTimePicker'
import {FormScrollView} from '@/platform/FormScrollView'
import {colors} from '@/ui-kit/colors'
import {Modal} from '@/ui-kit/Modal'
import {useSurface} from '@/ui-kit/surface'
import {formatDate} from '@/utils/LocaleSettings'

import {PhotoField} from '../photo-picker/PhotoField'
import {withoutPhoto, withPhotos} from '../photo-picker/selectedPhotos'
import {Description} from './Description'
import {SeverityPicker, UrgencyLevelPicker} from './LevelPicker'
import {ServicedAssetPicker} from './ServicedAssetPicker'
import {Tags} from './Tags'
import {UserAssignmentModal} from './UserAssignmentModal'
import {isComplete, withAsset, withUserToggled, type WorkOrderForm} from './workOrderForm'

const SCHEDULE_FORMAT = {
  month: '2-digit',
  day: '2-digit',
  year: '2-digit',
  hour: 'numeric',
  minute: '2-digit',
} as const

type Picker = 'asset' | 'branch' | 'users' | 'severity' | 'urgency'

type Props = {
  form: WorkOrderForm
  setForm: Dispatch<SetStateAction<WorkOrderForm>>
  submit: () => void
  isProcessing: boolean
  /** How much of the photos has been sent, in percent. */
  sentPercent: number
}

export function WorkOrderFields({form, setForm, submit, isProcessing, sentPercent}: Props) {
  const {border} = useSurface()
  const {isKeyboardOpen} = useActivityContext()
  const fields = useRef<ScrollView>(null)
  const [openPicker, setOpenPicker] = useState<Picker>()
  const [isDatePickerOpen, setIsDatePickerOpen] = useState(false)
  const {includeAssetOnWorkOrder, selectedAsset, selectedBranch, selectedPhotos, usersToAssign} = form

  const change = (changes: Partial<WorkOrderForm>) => setForm(current => ({...current, ...changes}))
  const open = (picker: Picker) => {
    Keyboard.dismiss()
    setOpenPicker(picker)
  }
  const closePicker = () => setOpenPicker(undefined)
  const toggleDatePicker = () => {
    Keyboard.dismiss()
    setIsDatePickerOpen(!isDatePickerOpen)
  }
  const setDate = (dueDate: Date) => {
    change({dueDate})
    if (dateTimePicker.opensDialog) setIsDatePickerOpen(false)
  }

  const pickerProps = (picker: Picker) => ({isVisible: openPicker === picker, close: closePicker})
  const line = (label: string, value: string | number | undefined, onPress: () => void) => (
    <DetailLineItem label={label} value={value || 'Select'} onPress={onPress} />
  )
  const branchLine = (
    <BranchPicker.BranchPickerModal
      // Another asset may bring another branch. The new key makes the picker forget the branch chosen before.
      key={selectedAsset?.asset_id}
      toggle={() => line('Branch', selectedBranch?.name, () => open('branch'))}
      isVisible={openPicker === 'branch'}
      closeModal={closePicker}
      selectedBranches={selectedBranch && [selectedBranch.branch_id]}
      setSelectedBranches={([branch]) => change({selectedBranch: branch})}
    />
  )

  return (
    <>
      <FormScrollView ref={fields} style={styles.fields}>
        <CheckRow
          label="Include Asset?"
          isChecked={includeAssetOnWorkOrder}
          onPress={() => change({includeAssetOnWorkOrder: !includeAssetOnWorkOrder})}
          boxSize={22}
          emptyBoxColor={colors.cvGray600}
        />
        {includeAssetOnWorkOrder
          ? line('Asset (required)', selectedAsset?.custom_name || selectedAsset?.asset_id, () =>
              open('asset'),
            )
          : branchLine}
        {selectedAsset && (
          <AssetLinkConnected
            asset={selectedAsset}
            isListItem
            showArrow={false}
            fetchSilently
            containerStyle={[styles.asset, {borderBottomColor: border}]}
          />
        )}
        {line('Schedule', formatDate(form.dueDate, SCHEDULE_FORMAT), toggleDatePicker)}
        {isDatePickerOpen && (
          <DatePicker
            isVisible
            chosenDate={form.dueDate}
            setDate={setDate}
            onCancel={() => setIsDatePickerOpen(false)}
          />
        )}
        <Tags
          tags={form.tags}
          setTags={tags => {
            change({tags})
            setIsDatePickerOpen(false)
          }}
        />
        <Description
          value={form.description}
          onChangeText={description => change({description})}
          onFocus={() => setIsDatePickerOpen(false)}
        />
        {line('Assign Users', usersToAssign.length && `${usersToAssign.length} Assigned`, () =>
          open('users'),
        )}
        {line('Severity (required)', form.selectedSeverity.name, () => open('severity'))}
        {line('Urgency (required)', form.selectedUrgency.name, () => open('urgency'))}
        {includeAssetOnWorkOrder && branchLine}
        <PhotoField
          form={fields}
          photos={selectedPhotos}
          onAdd={photos => setForm(current => withPhotos(current, photos))}
          onRemove={photo => setForm(current => withoutPhoto(current, photo))}
        />
      </FormScrollView>
      {!isKeyboardOpen && (
        <Modal.ActionButton
          title={
            isProcessing && sentPercent < 100 ? `Uploading Photos: ${sentPercent}%` : 'Submit Work Order'
          }
          disabled={isProcessing || !isComplete(form)}
          onPress={submit}
        />
      )}

      <ServicedAssetPicker
        {...pickerProps('asset')}
        title="Asset (required)"
        actionPress={asset => setForm(current => withAsset(current, asset))}
      />
      <UserAssignmentModal
        isVisible={openPicker === 'users'}
        closeModal={closePicker}
        userIdsToAssign={usersToAssign.map(({user_id}) => user_id)}
        onUserAssignmentChange={user => setForm(current => withUserToggled(current, user))}
      />
      <SeverityPicker
        {...pickerProps('severity')}
        title="Severity (required)"
        actionPress={selectedSeverity => change({selectedSeverity})}
      />
      <UrgencyLevelPicker
        {...pickerProps('urgency')}
        title="Urgency (required)"
        actionPress={selectedUrgency => change({selectedUrgency})}
      />
    </>
  )
}

const styles = StyleSheet.create({
  fields: {flex: 1},
  asset: {borderBottomWidth: StyleSheet.hairlineWidth},
})
