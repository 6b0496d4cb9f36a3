import {useQueryClient} from '@tanstack/react-query'
import {useEffect, useRef, useState} from 'react'
import {useWindowDimensions} from 'react-native'
import {Button, Divider} from 'react-native-paper'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {WorkOrder} from '@/api-types/workOrders'
import {useActivityContext} from '@/components/ActivityProvider'
import {useForm} from '@/components/useForm'
import {useLeave} from '@/components/useLeave'
import {dialogs} from '@/platform/dialogs'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import type {FailedTask} from '../taskListRules'
import {closeOnce} from './closeOnce'
import {completeInspection, completionKey} from './completeInspection'
import {canComplete, type CompletionForm, getQuestion, openForm, withItems} from './completionForm'
import {FailedItemCards} from './FailedItemCards'
import {type FailedInspectionItem, withNewItem, withoutItem, withTasks} from './failedItems'
import {
  StyledScrollView,
  StyledTextDisclaimer,
  StyledViewBesideHomeButton,
  StyledViewFooter,
  TOUCHABLE,
} from './InspectionComplete.styles'
import {InspectionItemModal} from './InspectionItemModal'
import {InspectionItemsEditModal} from './InspectionItemsEditModal'
import {InspectionWOAssigner} from './InspectionWOAssigner'
import {getDistanceName, isReadable, localizeOdometer} from './readings'
import {StyledCheckboxItem} from './StyledCheckboxItem'
import {TextInputClearable} from './TextInputClearable'

type Props = {
  inspection: WorkOrder
  failedTasks: FailedTask[]
  currentLocation: {latitude?: number; longitude?: number}
}

const {tieToOpenWorkOrder, touchCompleteInspection} = AnalyticsEventCatalog.events.inspections

const errorOf = (entry: string) => (isReadable(entry) ? undefined : 'Enter a plain number, such as 1234.5')
const toStatus = (isChecked: boolean) => (isChecked ? 'checked' : 'unchecked')

const DISCLAIMER = (
  <StyledTextDisclaimer variant="bodySmall">
    Inspection is completed to manufacturer requirements including but not limited to all major equipment
    components, Wheels, Turntable, Lifting Cylinder and Scissor stack have been checked for wear and tear,
    correct torque, missing bolts, nuts, and locking pins.
  </StyledTextDisclaimer>
)

/** On a lower screen the disclaimer would leave the fields no room. */
const ROOMY_HEIGHT = 600

/** All that the user decides when an inspection is completed. */
export function CompletionFields({inspection, failedTasks, currentLocation}: Props) {
  const {id, asset_id} = inspection
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const {isKeyboardOpen} = useActivityContext()
  const isLow = useWindowDimensions().height < ROOMY_HEIGHT
  const meters = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[asset_id ?? 0])
  // The busy overlay lets go after a while, and a second request would create the work orders twice.
  const isCompleting = useAppSelector(({loading}) => completionKey(id) in loading.fetchesInProgress)
  const {form, setForm, hasInput} = useForm(() => openForm(failedTasks, meters))
  const leave = useLeave(hasInput)
  const latestForm = useRef(form)
  useEffect(() => {
    latestForm.current = form
  }, [form])
  const [close] = useState(() => closeOnce(id))
  const [openDialog, setOpenDialog] = useState<'new' | 'edit' | 'confirmation'>()

  const {items, hours, odometer, updatesHours, updatesOdometer} = form
  const change = (changes: Partial<CompletionForm>) => setForm(current => ({...current, ...changes}))
  const changeItems = (changed: FailedInspectionItem[]) => setForm(current => withItems(current, changed))
  const closeDialog = () => setOpenDialog(undefined)

  const complete = async () => {
    const event = {workorder_id: id}
    if (form.tiedTo) tieToOpenWorkOrder(event)
    touchCompleteInspection(event)
    const onTasksChanged = (tasks: FailedTask[]) =>
      setForm(current => withItems(current, withTasks(current.items, tasks)))
    const completion = {id, form, close, cache, currentLocation, onTasksChanged}
    const isDone = await dispatch(completeInspection(completion))
    // Who doesn't wait may have gone on typing.
    if (isDone && latestForm.current === form) leave()
  }
  const askToComplete = async () => {
    const choices = [{text: 'Cancel', style: 'cancel'} as const, {text: 'Confirm'}]
    setOpenDialog('confirmation')
    const choice = await dialogs.ask('Complete Inspection', getQuestion(form), choices)
    closeDialog()
    if (choices[choice]?.text === 'Confirm') await complete()
  }

  const distance = getDistanceName()
  const Distance = distance[0].toUpperCase() + distance.slice(1)
  return (
    <>
      <StyledScrollView>
        <TextInputClearable
          label={`Hours At Service (Currently ${meters?.hours ?? ''})`}
          placeholder="Enter hours"
          value={hours}
          onChangeText={text => change({hours: text})}
          errorText={errorOf(hours)}
        />
        <StyledCheckboxItem
          label="Update asset data to hours entered?"
          status={toStatus(updatesHours)}
          onPress={() => change({updatesHours: !updatesHours})}
        />
        <TextInputClearable
          label={`${Distance}s (Currently ${localizeOdometer(meters?.odometer) ?? ''})`}
          placeholder={`Enter ${distance}s`}
          keyboardType="numeric"
          value={odometer}
          onChangeText={text => change({odometer: text})}
          errorText={errorOf(odometer)}
        />
        <StyledCheckboxItem
          label={`Update asset data to ${distance}s entered?`}
          status={toStatus(updatesOdometer)}
          onPress={() => change({updatesOdometer: !updatesOdometer})}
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
        {isLow && DISCLAIMER}
      </StyledScrollView>
      {!isKeyboardOpen && (
        <StyledViewFooter>
          {!isLow && DISCLAIMER}
          <StyledViewBesideHomeButton>
            <Button
              mode="contained"
              contentStyle={TOUCHABLE}
              disabled={isCompleting || openDialog === 'confirmation' || !canComplete(form)}
              onPress={() => void askToComplete()}
            >
              Complete Inspection
            </Button>
          </StyledViewBesideHomeButton>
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
    </>
  )
}
