import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {BILLING_TYPES} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {CheckRow} from '@/components/modals/CheckRow'
import {ListSpinner} from '@/components/modals/ListSpinner'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'

import {loadBillingTypes, loadSeverityLevels, loadUrgencyLevels} from '../../pickers/levels'
import type {FieldChange} from '../saveField'
import {DetailsRow} from './DetailsRow'
import {FieldSheet} from './FieldSheet'
import {useWorkOrderEditor} from './useFieldEditor'

type Level = {id: number; name: string}

type LevelKind = {
  label: string
  title: string
  saveTitle: string
  field: 'billing_type_id' | 'severity_level_id' | 'urgency_level_id'
  load: () => AppThunk<Promise<Level[]>>
  touch: 'touchBillingType' | 'touchSeverity' | 'touchUrgency'
}

const BILLING: LevelKind = {
  label: 'Billing Type',
  title: 'Select a Billing Type',
  saveTitle: 'Set Billing Type',
  field: 'billing_type_id',
  load: loadBillingTypes,
  touch: 'touchBillingType',
}
const SEVERITY: LevelKind = {
  label: 'Severity',
  title: 'Select a Severity Level',
  saveTitle: 'Set Severity',
  field: 'severity_level_id',
  load: loadSeverityLevels,
  touch: 'touchSeverity',
}
const URGENCY: LevelKind = {
  label: 'Urgency',
  title: 'Select an Urgency Level',
  saveTitle: 'Set Urgency Level',
  field: 'urgency_level_id',
  load: loadUrgencyLevels,
  touch: 'touchUrgency',
}

type Props = {workOrder: WorkOrder}

export const Billing = ({workOrder}: Props) => (
  <LevelRow
    {...BILLING}
    workOrder={workOrder}
    storedId={workOrder.billing_type_id}
    value={BILLING_TYPES[workOrder.billing_type_id ?? 0]}
  />
)

export const Severity = ({workOrder}: Props) => (
  <LevelRow
    {...SEVERITY}
    workOrder={workOrder}
    storedId={workOrder.severity_level?.id}
    value={workOrder.severity_level?.name}
  />
)

export const Urgency = ({workOrder}: Props) => (
  <LevelRow
    {...URGENCY}
    workOrder={workOrder}
    storedId={workOrder.urgency_level?.id}
    value={workOrder.urgency_level?.name}
  />
)

type LevelRowProps = LevelKind & {workOrder: WorkOrder; storedId?: number | null; value?: string}

function LevelRow({workOrder, storedId, value, label, title, saveTitle, field, load, touch}: LevelRowProps) {
  const {id, work_order_type_id} = workOrder
  const dispatch = useAppDispatch()
  const editor = useWorkOrderEditor(id)
  const levels = useQuery({queryKey: [field], queryFn: () => dispatch(load()), retry: false})
  const [pickedId, setPickedId] = useState<number>()
  const chosenId = pickedId ?? storedId

  const open = () => {
    getWorkOrderTypeEvents(work_order_type_id)[touch]({workorder_id: id})
    editor.sheet.current?.setModalVisible()
  }
  return (
    <>
      <DetailsRow label={label} value={value || 'None'} valueNumberOfLines={2} onPress={open} />
      <FieldSheet
        title={title}
        saveTitle={saveTitle}
        editor={editor}
        onClose={() => pickedId === storedId && setPickedId(undefined)}
        value={chosenId && chosenId !== storedId ? ({[field]: chosenId} as FieldChange) : undefined}
      >
        <View style={{minHeight: 120}}>
          {levels.data?.map(level => (
            <CheckRow
              key={level.id}
              label={level.name}
              isChecked={level.id === chosenId}
              isRadio
              onPress={() => setPickedId(level.id)}
            />
          ))}
          {levels.isLoadingError && (
            <PickerTryAgain text="The choices could not be loaded." onPress={() => void levels.refetch()} />
          )}
          {levels.isLoading && <ListSpinner />}
        </View>
      </FieldSheet>
    </>
  )
}
