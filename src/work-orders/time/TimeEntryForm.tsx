import {useEffect, useState} from 'react'
import {ScrollView, Text, View} from 'react-native'

import {
  addOnce,
  addTimeRevision,
  clockIn,
  forgetSavingError,
  startOnce,
  updateTimeRevision,
} from '@/api/thunks/timeTracking'
import {askToDiscard} from '@/components/askToDiscard'
import {DetailLineItem} from '@/components/DetailLineItem'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {SaveFailure} from '@/components/SaveFailure'
import {useForm} from '@/components/useForm'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {JobPicker} from '@/time-cards/entry-form/JobPicker'
import {SEGMENTS} from '@/time-cards/entry-form/segments'
import {problemOf} from '@/time-cards/entry-form/timeSpan'
import {TimeSpanFields} from '@/time-cards/entry-form/TimeSpanFields'
import {WorkCodePicker} from '@/time-cards/entry-form/WorkCodePicker'
import {WorkLine} from '@/time-cards/entry-form/WorkLine'
import {useLocation} from '@/time-cards/location/LocationContext'
import {formatJobLabel} from '@/time-cards/workLabels'
import {Icon} from '@/ui-kit/Icon'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'
import {typography} from '@/ui-kit/typography'

import {
  type EntryInForm,
  FORM_MODE_ADD_TIME,
  FORM_MODE_START_TIME,
  FORM_MODE_UPDATE_TIME,
  type FormMode,
  openForm,
  type TimeForm,
} from './entryForm'

type Props = {
  isVisible: boolean
  title: string
  mode?: FormMode
  workOrderId: number
  /** What the form begins with. In update mode it is the one to change. */
  entry?: EntryInForm
  /** Closes the form. */
  cancelPress: () => void
  onEntrySaved?: (saved: {workOrderId: number}) => void
  /** What will come of a change. */
  revisionStatusMessage?: string
}

/** The user's time on a work order: begun now, added later or corrected. Mount it only while it is open. */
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
  const {saving, savingError} = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus)
  const branchId = useAppSelector(({workOrders}) => workOrders.byId[workOrderId]?.branch_id)
  const {form, setForm, hasInput} = useForm(() => openForm(entry, new Date()))
  const [start] = useState(startOnce)
  const [add] = useState(addOnce)

  // Whatever failed before was about another form.
  useEffect(() => void dispatch(forgetSavingError()), [dispatch])

  const change = (changes: Partial<TimeForm>) => setForm(current => ({...current, ...changes}))
  const hasTimes = mode === FORM_MODE_ADD_TIME || mode === FORM_MODE_UPDATE_TIME
  const isWork = !hasTimes || form.segment === 0
  const problem = form.isTimeChosen ? problemOf(form) : undefined

  const save = async () => {
    const {job, workCodes, notes, startTime, endTime} = form
    const work = {branchId, workOrderId, selectedJob: job, selectedWorkCodes: workCodes, notes}
    const revision = {...work, startTime, endTime, eventType: SEGMENTS[form.segment].eventType}
    const {latitude = null, longitude = null} = location?.coords ?? {}
    const request =
      mode === FORM_MODE_ADD_TIME
        ? addTimeRevision(revision, add)
        : mode === FORM_MODE_UPDATE_TIME
          ? updateTimeRevision({...revision, entryId: entry?.entry_id ?? ''})
          : clockIn({...work, latitude, longitude}, start)
    if (!(await dispatch(request))) return
    onEntrySaved?.({workOrderId})
    cancelPress()
  }

  const leave = async () => {
    if (!hasInput || (await askToDiscard('Discard this time?'))) cancelPress()
  }

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      // What was entered must outlast a failure: nobody leaves before the outcome is known.
      close={saving ? undefined : leave}
      showLoadingSpinner={saving}
      roundedEdges={false}
    >
      <ScrollView style={styles.fields} {...scrollWhileTyping}>
        {hasTimes && (
          <>
            <SegmentedControl
              values={SEGMENTS.map(segment => segment.title)}
              selectedIndex={form.segment}
              onTabPress={segment => change({segment})}
            />
            <TimeSpanFields
              span={form}
              onChange={({startTime, endTime}) => {
                change({startTime, endTime, isTimeChosen: true})
                dispatch(forgetSavingError())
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
      </ScrollView>
      <SaveFailure text={savingError} />
      <Modal.ActionButton title="Save" disabled={saving || Boolean(problem)} onPress={save} />
    </Modal>
  )
}

type WorkDescriptionProps = {
  form: TimeForm
  change: (changes: Partial<TimeForm>) => void
  workOrderId: number
  branchId?: number | null
}

/** What the time is booked to. */
function WorkDescription({form, change, workOrderId, branchId}: WorkDescriptionProps) {
  const styles = useStyles()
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
      <View style={styles.notes}>
        <Text style={styles.label}>Notes (Optional)</Text>
        <TextArea
          value={form.notes}
          onChangeText={notes => change({notes})}
          placeholder="Add notes..."
          accessibilityLabel="Notes (Optional)"
          autoCapitalize="none"
          autoCorrect={false}
          style={styles.input}
        />
      </View>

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
  notes: {gap: 8, padding: 16},
  label: {...typography.textM, color: colors.text},
  input: {height: 150},
  warning: {flexDirection: 'row', alignItems: 'center', gap: 12, margin: 16},
  warningText: {...typography.textM, flex: 1, color: colors.text},
}))
