import {useEffect, useState} from 'react'
import {Divider} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getWorkOrderTitle, hasDVIROriginator} from '@/api/rules/workOrderRules'
import type {WorkOrder} from '@/api-types/workOrders'
import {AssetLinkConnected} from '@/assets/details/AssetLink'
import {useActivityContext} from '@/components/ActivityProvider'
import type {Navigation} from '@/components/canOpen'
import {StyledTextInputFullWidth} from '@/components/formScreen.styles'
import {useModalForm} from '@/components/useModalForm'
import {FormScrollView} from '@/platform/FormScrollView'
import {useAppSelector} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'
import {getDistanceName, localizeOdometer} from '@/utils/readings'

import {BillingTypePicker} from './BillingTypePicker'
import {toWorkOrderCompletion} from './completeWorkOrder'
import {DateCompletedPicker} from './DateCompletedPicker'
import {Disclaimer} from './Disclaimer'
import {DVIRForm} from './DVIRForm'
import {MeterField} from './MeterField'
import {useCompletionForm} from './useCompletionForm'
import {canComplete, openCompletion, writeMeter} from './workOrderCompletion'

const {touchCompleteWorkOrder} = AnalyticsEventCatalog.events.workOrders

const StyledScrollView = styled(FormScrollView)`
  flex: 1;
`
const StyledViewFields = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px;
`

type Props = {
  workOrder: WorkOrder
  isVisible?: boolean
  close: () => void
  navigation: Navigation
  currentLocation: {latitude?: number; longitude?: number}
}

const PRESSABLE_AFTER_MS = 1000

const describeCurrent = (reading: string) => (reading ? ` (Currently ${reading})` : '')

/** The form that completes a work order. Mount it only while it is open, so that it starts anew each time. */
export function WorkOrderComplete({workOrder, isVisible = false, close, navigation, currentLocation}: Props) {
  const {id, asset_id, notes} = workOrder
  // The store's asset holds more than the asset in the work order, for example its photo.
  const asset = useAppSelector(({assets}) => assets.assets[asset_id ?? 0])
  const {isKeyboardOpen} = useActivityContext()
  const {form, change, hasInput, meters, isCompleting, submit} = useCompletionForm(workOrder, current =>
    openCompletion(new Date(), current),
  )
  const {save, leave} = useModalForm({close, hasInput, question: 'Discard your entries?'})

  // The button appears where the user has just pressed to open the form. An impatient second press must not close the
  // work order: the app can't open it again.
  const [isPressable, setIsPressable] = useState(false)
  useEffect(() => {
    const timer = setTimeout(setIsPressable, PRESSABLE_AFTER_MS, true)
    return () => clearTimeout(timer)
  }, [])

  const complete = () => {
    if (!form.newNote.trim()) touchCompleteWorkOrder({workorder_id: id})
    return submit(toWorkOrderCompletion({workOrder, form, currentLocation}))
  }

  const distance = getDistanceName()
  const Distance = distance[0].toUpperCase() + distance.slice(1)
  return (
    <Modal
      title={`Complete ${getWorkOrderTitle(id)}`}
      isVisible={isVisible}
      close={() => void leave()}
      showLoadingSpinner={isCompleting}
      roundedEdges={false}
    >
      <StyledScrollView>
        <BillingTypePicker
          selectedBillingTypeId={form.billingType?.billing_type_id ?? workOrder.billing_type_id}
          setSelectedBillingType={billingType => change({billingType})}
        />
        <DateCompletedPicker
          selectedDateCompleted={form.dateCompleted}
          setSelectedDateCompleted={dateCompleted => change({dateCompleted})}
        />
        <StyledViewFields>
          {asset_id && (
            <>
              <MeterField
                label={`Hours At Service${describeCurrent(writeMeter(meters?.hours))}`}
                placeholder="Enter current hours"
                unit="hours"
                value={form.hours}
                onChangeText={hours => change({hours})}
                isForAsset={form.updatesHours}
                onToggleForAsset={() => change({updatesHours: !form.updatesHours})}
              />
              <MeterField
                label={`${Distance}s At Service${describeCurrent(writeMeter(localizeOdometer(meters?.odometer)))}`}
                placeholder={`Enter current ${distance}s`}
                unit={`${distance}s`}
                value={form.odometer}
                onChangeText={odometer => change({odometer})}
                isForAsset={form.updatesOdometer}
                onToggleForAsset={() => change({updatesOdometer: !form.updatesOdometer})}
              />
            </>
          )}
          {notes.length === 0 && (
            <StyledTextInputFullWidth
              label="You must have at least 1 note:"
              accessibilityLabel="You must have at least 1 note:"
              value={form.newNote}
              onChangeText={newNote => change({newNote})}
            />
          )}
          <Divider />
          {hasDVIROriginator(workOrder) && <DVIRForm form={form} change={change} />}
          {asset_id && <Disclaimer />}
        </StyledViewFields>
        {/* Users may look at the asset and come back: the form keeps all entries. */}
        {asset && <AssetLinkConnected asset={asset} navigation={navigation} fetchSilently />}
      </StyledScrollView>
      {!isKeyboardOpen && (
        <Modal.ActionButton
          title="Complete Work Order"
          disabled={!isPressable || isCompleting || !canComplete(form, workOrder)}
          onPress={() => save(complete)}
        />
      )}
    </Modal>
  )
}
