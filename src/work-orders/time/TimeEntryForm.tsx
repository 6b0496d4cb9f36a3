import {useState} from 'react'
import {Text, View} from 'react-native'

import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {refetchClock} from '@/api/thunks/clock'
import {addOnce} from '@/api/thunks/timeOnce'
import {addTimeRevision, clockIn, startOnce, updateTimeRevision} from '@/api/thunks/timeTracking'
import {DetailLineItem} from '@/components/DetailLineItem'
import {useLocation} from '@/components/location/LocationContext'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {SaveFailure} from '@/components/SaveFailure'
import {useForm} from '@/components/useForm'
import {FormScrollView} from '@/platform/FormScrollView'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {JobPicker} from '@/time-cards/entry-form/JobPicker'
import {loadAndMerge, mergeIntoLatest} from '@/time-cards/entry-form/mergeIntoLatest'
import {NotesField} from '@/time-cards/entry-form/NotesField'
import {SEGMENTS} from '@/time-cards/entry-form/segments'
import {problemOf} from '@/time-cards/entry-form/timeSpan'
import {TimeSpanFields} from '@/time-cards/entry-form/TimeSpanFields'
import {useTimeSaving} from '@/time-cards/entry-form/useTimeSaving'
import {WorkCodePicker} from '@/time-cards/entry-form/WorkCodePicker'
import {type WorkForm, openWorkForm, workOf} from '@/time-cards/entry-form/workForm'
import {WorkLine} from '@/time-cards/entry-form/WorkLine'
import type {ActiveEntry} from '@/time-cards/queries/activeEntry'
import {formatJobLabel} from '@/time-cards/workLabels'
import {Icon} from '@/ui-kit/Icon'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {
  FORM_MODE_ADD_TIME,
  FORM_MODE_START_TIME,
  FORM_MODE_UPDATE_TIME,
  type FormMode,
  openForm,
} from './entryForm'

type Props = {
  isVisible: boolean
  title: string
  mode?: FormMode
  workOrderId: number
  /** The entry that the form starts with. In update mode, it is the entry to change. */
  entry?: ActiveEntry
  /** Closes the form. */
  cancelPress: () => void
  onEntrySaved?: (saved: {workOrderId: number}) => void
  /** Tells the user what happens if they save a change. */
  revisionStatusMessage?: string
}

/**
 * The form for the user's time on a work order: time that starts now, time added later, or a correction. Mount
 * it only while it is open.
 */
export function TimeEntryForm({
  isVisible,
  title,
  mode = FORM_MODE_START_TIME,
  workOrderId,
  entry,
  cancelPress,
  onEntrySaved,
  revisionStatusMessage,
}: Props) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const {location} = useLocation()
  const {branch_id: branchId, work_order_type_id} =
    useAppSelector(({workOrders}) => workOrders.byId[workOrderId]) ?? {}
  const held = useForm(() => openForm(entry, new Date()))
  const {form, setForm, hasInput} = held
  // `entry` may appear later: after a lost answer, it is the time that this form has started.
  const [addsDetails] = useState(Boolean(entry))
  const [start] = useState(() => startOnce(addsDetails))
  const [add] = useState(addOnce)

  const change = (changes: Partial<WorkForm>) => setForm(current => ({...current, ...changes}))
  const hasTimes = mode === FORM_MODE_ADD_TIME || mode === FORM_MODE_UPDATE_TIME
  const isWork = !hasTimes || form.segment === 0
  const problem = form.isTimeChosen ? problemOf(form) : undefined

  const toWork = ({job, workCodes, notes}: WorkForm) => ({
    branchId,
    workOrderId,
    selectedJob: job,
    selectedWorkCodes: workCodes,
    notes,
  })
  const toRevision = (revised: WorkForm) => ({
    ...toWork(revised),
    startTime: revised.startTime,
    endTime: revised.endTime,
    eventType: SEGMENTS[revised.segment].eventType,
  })
  const correct = async (current: ActiveEntry) => {
    const {latest, wanted, conflict} = await loadAndMerge(current, held, openForm)
    if (conflict) return conflict
    // Somebody may have booked the entry to another work order in the meantime.
    const booked = latest && workOf(openWorkForm(latest, wanted.startTime))
    const place = booked && {
      branchId: booked.branch_id,
      assetId: booked.asset_id,
      workOrderId: booked.work_order_id,
    }
    const revision = {...toRevision(wanted), ...place, entryId: current.entry_id ?? ''}
    return dispatch(updateTimeRevision(revision))
  }
  /** Adds the user's input to the running time as the server holds it now. The office may have changed it. */
  const addDetails = async () => {
    const {activeEntry: latest} = await dispatch(refetchClock())
    if (latest?.work_order_id !== workOrderId) return {wanted: form, conflict: undefined, assetId: undefined}
    const assetId = latest.asset_id ?? latest.asset?.asset_id
    return {...mergeIntoLatest(openForm(latest, held.opened.endTime), held), assetId}
  }
  const send = async () => {
    if (mode === FORM_MODE_UPDATE_TIME && entry) return correct(entry)
    const {latitude = null, longitude = null} = location?.coords ?? {}
    const {wanted, conflict, assetId} = addsDetails ? await addDetails() : {wanted: form}
    if (conflict) return conflict
    const saving =
      mode === FORM_MODE_ADD_TIME
        ? addTimeRevision(toRevision(form), add)
        : clockIn({...toWork(wanted), assetId, latitude, longitude}, start)
    const reason = await dispatch(saving)
    if (!reason) onEntrySaved?.({workOrderId})
    return reason
  }
  const {save, leave, isSaving, failure, forgetFailure} = useTimeSaving({
    send,
    close: cancelPress,
    hasInput,
    topic: getWorkOrderTitle(workOrderId, work_order_type_id),
  })

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      close={() => void leave()}
      showLoadingSpinner={isSaving}
      roundedEdges={false}
    >
      <FormScrollView style={styles.fields}>
        {hasTimes && (
          <>
            <SegmentedControl
              values={SEGMENTS.map(segment => segment.title)}
              selectedIndex={form.segment}
              onTabPress={segment => change({segment})}
            />
            <TimeSpanFields
              span={form}
              onChange={span => {
                change({...span, isTimeChosen: true})
                forgetFailure()
              }}
              problem={problem}
              dayInput={mode === FORM_MODE_ADD_TIME ? {label: 'Date'} : undefined}
            />
          </>
        )}
        {isWork && (
          <WorkDescription form={form} change={change} workOrderId={workOrderId} branchId={branchId} />
        )}
        {revisionStatusMessage && <Warning text={revisionStatusMessage} />}
      </FormScrollView>
      <SaveFailure text={failure} />
      <Modal.ActionButton title="Save" disabled={isSaving || Boolean(problem)} onPress={save} />
    </Modal>
  )
}

type WorkDescriptionProps = {
  form: WorkForm
  change: (changes: Partial<WorkForm>) => void
  workOrderId: number
  branchId?: number | null
}

/** Shows what the time is booked to. */
function WorkDescription({form, change, workOrderId, branchId}: WorkDescriptionProps) {
  const [openPicker, setOpenPicker] = useState<'job' | 'code'>()
  const closePicker = () => setOpenPicker(undefined)
  return (
    <>
      <SectionHeader title="Work Description" />
      <DetailLineItem label="Work Order" value={workOrderId} />
      <WorkLine
        label="Job"
        value={formatJobLabel(form.job)}
        onPress={() => setOpenPicker('job')}
        onClear={() => change({job: null})}
      />
      <WorkLine
        label="Work Code"
        value={form.workCodes.map(code => formatJobLabel(code)).join(', ')}
        onPress={() => setOpenPicker('code')}
        onClear={() => change({workCodes: []})}
      />
      <NotesField
        label="Notes (Optional)"
        value={form.notes}
        onChangeText={notes => change({notes})}
        placeholder="Add notes..."
      />

      <JobPicker
        isVisible={openPicker === 'job'}
        onCancel={closePicker}
        onJobSelect={job => {
          change({job})
          closePicker()
        }}
        selectedWorkCodeIds={form.workCodes.map(({work_code_id}) => work_code_id)}
      />
      <WorkCodePicker
        isVisible={openPicker === 'code'}
        onCancel={closePicker}
        onWorkCodeSelect={code => {
          change({workCodes: [code]})
          closePicker()
        }}
        selectedJobId={form.job?.job_id}
        branchId={branchId}
      />
    </>
  )
}

function Warning({text}: {text: string}) {
  const styles = useStyles()
  const {text: ink} = useSurface()
  return (
    <View style={styles.warning}>
      <Icon name="exclamation-triangle" size={20} color={ink} />
      <Text style={styles.warningText}>{text}</Text>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  fields: {flex: 1},
  warning: {flexDirection: 'row', alignItems: 'center', gap: 12, margin: 16},
  warningText: {...typography.textM, flex: 1, color: colors.text},
}))
