import {useEffect, useState} from 'react'
import {KeyboardAvoidingView, StyleSheet, useWindowDimensions} from 'react-native'
import {Button, Divider} from 'react-native-paper'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {FailedTask} from '@/api/rules/taskListRules'
import type {WorkOrder} from '@/api-types/workOrders'
import {useActivityContext} from '@/components/ActivityProvider'
import {askToConfirm} from '@/components/askToConfirm'
import {BesideHomeButton} from '@/components/BesideHomeButton'
import {StyledScrollView, StyledViewFooter} from '@/components/formScreen.styles'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {TOUCHABLE} from '@/ui-kit/Touchable'
import {areComplete, getDistanceName, localizeOdometer, writeReading} from '@/utils/readings'

import {toInspectionCompletion} from './completeInspection'
import {Disclaimer} from './Disclaimer'
import {FailedItemCards} from './FailedItemCards'
import {type FailedInspectionItem, withNewItem, withoutItem} from './failedItems'
import {getQuestion, openForm, withItems} from './inspectionForm'
import {InspectionItemModal} from './InspectionItemModal'
import {InspectionItemsEditModal} from './InspectionItemsEditModal'
import {InspectionWOAssigner} from './InspectionWOAssigner'
import {MeterField} from './MeterField'
import {useCompletionForm} from './useCompletionForm'

type Props = {
  inspection: WorkOrder
  failedTasks: FailedTask[]
  currentLocation: {latitude?: number; longitude?: number}
}

const {tieToOpenWorkOrder, touchCompleteInspection} = AnalyticsEventCatalog.events.inspections

/** On lower screens, the disclaimer scrolls with the fields. Otherwise it would leave them no room. */
const ROOMY_HEIGHT = 600

/** The form that completes an inspection. */
export function InspectionFields({inspection, failedTasks, currentLocation}: Props) {
  const {id, asset_id} = inspection
  const {isKeyboardOpen} = useActivityContext()
  const isLow = useWindowDimensions().height < ROOMY_HEIGHT
  const {form, setForm, change, hasInput, meters, isCompleting, submit} = useCompletionForm(
    inspection,
    current => openForm(failedTasks, current),
  )
  const leave = useLeaveScreen(hasInput, 'Discard your entries?', isCompleting)
  const [openDialog, setOpenDialog] = useState<'new' | 'edit'>()

  const {items, hours, odometer, updatesHours, updatesOdometer} = form
  useEffect(guardLastPress, [items.length]) // the next item moves up
  const changeItems = (changed: FailedInspectionItem[]) => setForm(current => withItems(current, changed))
  const closeDialog = () => setOpenDialog(undefined)

  const complete = async () => {
    const event = {workorder_id: id}
    if (form.tiedTo) tieToOpenWorkOrder(event)
    touchCompleteInspection(event)
    const canLeave = await submit(toInspectionCompletion({id, form, setForm, currentLocation}))
    if (canLeave) leave()
  }
  const {run} = useOneAtATime()
  const askToComplete = async () => {
    if (await askToConfirm('Complete Inspection', getQuestion(form))) await complete()
  }

  const distance = getDistanceName()
  const Distance = distance[0].toUpperCase() + distance.slice(1)
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.all}>
      <StyledScrollView>
        <MeterField
          label={`Hours At Service (Currently ${writeReading(meters?.hours)})`}
          placeholder="Enter hours"
          unit="hours"
          value={hours}
          onChangeText={text => change({hours: text})}
          isForAsset={updatesHours}
          onToggleForAsset={() => change({updatesHours: !updatesHours})}
        />
        <MeterField
          label={`${Distance}s (Currently ${writeReading(localizeOdometer(meters?.odometer))})`}
          placeholder={`Enter ${distance}s`}
          unit={`${distance}s`}
          value={odometer}
          onChangeText={text => change({odometer: text})}
          isForAsset={updatesOdometer}
          onToggleForAsset={() => change({updatesOdometer: !updatesOdometer})}
        />
        <Divider />
        {items.length > 0 && (
          <FailedItemCards
            form={form}
            inspectionId={id}
            onToggleCombined={() => change({isCombined: !form.isCombined})}
            onEdit={() => setOpenDialog('edit')}
            onRemove={({key}) => changeItems(withoutItem(items, key))}
          />
        )}
        <Button mode="outlined" contentStyle={TOUCHABLE} onPress={() => setOpenDialog('new')}>
          + Add failed item
        </Button>
        {items.length > 0 && (
          <InspectionWOAssigner
            assetId={asset_id}
            value={form.tiedTo}
            onChange={tiedTo => change({tiedTo})}
          />
        )}
        {isLow && <Disclaimer />}
      </StyledScrollView>
      {!isKeyboardOpen && (
        <StyledViewFooter>
          {!isLow && <Disclaimer />}
          <BesideHomeButton>
            <Button
              mode="contained"
              contentStyle={TOUCHABLE}
              disabled={isCompleting || !areComplete(form)}
              onPress={() => void run(askToComplete)}
            >
              Complete Inspection
            </Button>
          </BesideHomeButton>
        </StyledViewFooter>
      )}
      <InspectionItemModal
        item={form.newItem}
        setItem={newItem => change({newItem})}
        isVisible={openDialog === 'new'}
        closeModal={closeDialog}
        onSubmit={item => changeItems(withNewItem(items, item))}
      />
      <InspectionItemsEditModal
        failedItems={items}
        isVisible={openDialog === 'edit'}
        closeModal={closeDialog}
        onSubmit={changed => {
          changeItems(changed)
          closeDialog()
        }}
      />
      {/* Entries that were changed now would be lost. */}
      <LoadingIndicator isVisible={isCompleting} spinnerColor="transparent" />
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({all: {flex: 1}})
