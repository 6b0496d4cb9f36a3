import {type ComponentProps, useState} from 'react'
import {Text} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {AssetPicker} from '../asset-picker/AssetPicker'
import {useCompanyPreferences} from '../queries/work'
import {concatenateCodesLabel, formatJobLabel} from '../workLabels'
import {BranchSelector} from './BranchSelector'
import {JobPicker} from './JobPicker'
import {NotesField} from './NotesField'
import {TimeCardLocation} from './TimeCardLocation'
import {WorkCodePicker} from './WorkCodePicker'
import {chooseBranch, chooseWorkOrder, idOfBranch, type WorkForm} from './workForm'
import {WorkLine} from './WorkLine'
import {WorkOrderPicker} from './WorkOrderPicker'

type Props = {
  form: WorkForm
  change: (changes: Partial<WorkForm>) => void
  onPressLine: (label: string) => void
}

type PickerName = 'Branch' | 'Asset' | 'Work Order' | 'Job' | 'Work Code'

/** The fields for what the time is booked to. */
export function WorkFields({form, change, onPressLine}: Props) {
  const styles = useStyles()
  const {branch, asset, workOrder, job, workCodes, notes} = form
  const {data: preferences} = useCompanyPreferences()
  const isUsingJoinedCodes = preferences?.joined_codes ?? false
  const [openPicker, setOpenPicker] = useState<PickerName>()

  const line = (label: PickerName): Pick<ComponentProps<typeof WorkLine>, 'label' | 'onPress'> => ({
    label,
    onPress() {
      onPressLine(label)
      setOpenPicker(label)
    },
  })
  const picker = (name: PickerName) => ({
    isVisible: openPicker === name,
    onCancel: () => setOpenPicker(undefined),
  })
  const pick = (changes: Partial<WorkForm>) => {
    change(changes)
    setOpenPicker(undefined)
  }
  const isOfWorkOrder = Boolean(workOrder)

  return (
    <>
      <Text style={styles.heading} accessibilityRole="header">
        Work
      </Text>
      <WorkLine {...line('Branch')} value={branch?.name ?? idOfBranch(branch)} isLocked={isOfWorkOrder} />
      <WorkLine
        {...line('Asset')}
        value={asset?.custom_name || asset?.asset_id}
        isLocked={isOfWorkOrder}
        onClear={() => change({asset: null})}
      />
      <WorkLine {...line('Work Order')} value={workOrder?.id} onClear={() => change({workOrder: null})} />
      <WorkLine {...line('Job')} value={formatJobLabel(job)} onClear={() => change({job: null})} />
      <TimeCardLocation geofence={job?.geofence} />
      <WorkLine
        {...line('Work Code')}
        value={concatenateCodesLabel(workCodes, isUsingJoinedCodes)}
        onClear={() => change({workCodes: []})}
      />
      <NotesField
        label="Notes"
        value={notes}
        onChangeText={text => change({notes: text})}
        testID="timeEntryModalNotesInput"
      />

      <BranchSelector
        {...picker('Branch')}
        onBranchSelect={chosen => pick(chooseBranch(chosen, workCodes))}
      />
      <AssetPicker
        {...picker('Asset')}
        title="Select an Asset"
        asset={asset}
        onSelectAsset={chosen => pick({asset: chosen})}
      />
      <WorkOrderPicker
        isVisible={openPicker === 'Work Order'}
        cancelPress={() => setOpenPicker(undefined)}
        selectedBranch={branch}
        selectWorkOrder={chosen => pick(chooseWorkOrder(chosen, branch))}
      />
      <JobPicker
        {...picker('Job')}
        onJobSelect={chosen => pick({job: chosen})}
        selectedWorkCodeIds={workCodes.map(({work_code_id}) => work_code_id)}
      />
      <WorkCodePicker
        {...picker('Work Code')}
        onWorkCodeSelect={chosen => pick({workCodes: [chosen]})}
        selectedJobId={job?.job_id}
        branchId={idOfBranch(branch)}
        isUsingJoinedCodes={isUsingJoinedCodes}
      />
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  heading: {
    ...typography.textM,
    ...typography.semiBold,
    padding: 12,
    color: colors.text,
    textAlign: 'center',
  },
}))
