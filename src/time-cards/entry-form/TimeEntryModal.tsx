import {type ComponentProps, useRef, useState} from 'react'
import {ScrollView, Text, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {askToDiscard} from '@/components/askToDiscard'
import {SaveFailure} from '@/components/SaveFailure'
import {useForm} from '@/components/useForm'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'
import {typography} from '@/ui-kit/typography'

import {AssetPicker} from '../asset-picker/AssetPicker'
import {useEvents} from '../clock-in/EventsProvider'
import {formatDateToDay} from '../dates'
import {ApprovalWarningBanner} from '../day/ApprovalWarningBanner'
import {useLocation} from '../location/LocationContext'
import type {ActiveEntry} from '../queries/activeEntry'
import {useCompanyPreferences, useUser, useWorkCodes} from '../queries/work'
import {REVISION_STATUS_MESSAGE} from '../revisionMessages'
import {concatenateCodesLabel, formatJobLabel} from '../workLabels'
import {BranchSelector} from './BranchSelector'
import {TimeCardLocation} from './EntryMap'
import {JobPicker} from './JobPicker'
import {NoLocationWarning} from './NoLocationWarning'
import {SEGMENTS} from './segments'
import {problemOf} from './timeSpan'
import {TimeSpanFields} from './TimeSpanFields'
import {TIME_ENTRY_CLOCK_IN_TITLE, TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE} from './titles'
import {useRevise} from './useRevise'
import {WorkCodePicker} from './WorkCodePicker'
import {
  appendsOf,
  chooseBranch,
  chooseWorkOrder,
  idOfBranch,
  knownCodes,
  openWorkForm,
  type WorkForm,
  workOf,
} from './workForm'
import {WorkLine} from './WorkLine'
import {WorkOrderPicker} from './WorkOrderPicker'

type Props = {
  /** One of those in `titles.ts`. */
  title: string
  isVisible: boolean
  /** For past time. Else the clock is changed now. */
  isReviseMode?: boolean
  /** What fills the form. */
  currentTimeEntry?: ActiveEntry | null
  /** The day to which past time belongs: an instant in it. */
  day?: string
  cancelPress: () => void
  /** The form closes once it has come to its end. */
  onEntrySaved?: () => void | Promise<void>
}

/** Where in the app the events of a form are counted. */
const SECTIONS: Record<string, string> = {
  [TIME_ENTRY_CLOCK_IN_TITLE]: 'Clock In Page',
  [TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE]: 'Revise Time/Work',
}

/**
 * The one form of the time cards: clocks in, changes what the user works on, adds past time or corrects it. Mount it
 * only while it is open.
 */
export function TimeEntryModal({
  title,
  isVisible,
  isReviseMode = false,
  currentTimeEntry,
  day,
  cancelPress,
  onEntrySaved,
}: Props) {
  const styles = useStyles()
  const {location, errorMessage} = useLocation()
  const {data: user, isLoading: isUserLoading} = useUser()
  const {clockIn, isPending} = useEvents()
  const open = () => openWorkForm(currentTimeEntry, day ? new Date(day) : new Date())
  const held = useForm(open)
  const {form, setForm, opened, setOpened, hasInput} = held
  const [shownEntry, setShownEntry] = useState(currentTimeEntry)
  // The work that was held may be that of an earlier visit: the user has gone on to something else since.
  if (!isReviseMode && currentTimeEntry !== shownEntry && !hasInput) {
    setShownEntry(currentTimeEntry)
    const reopened = open()
    setOpened(reopened)
    setForm(reopened)
  }
  const [failure, setFailure] = useState<string>()
  const change = (changes: Partial<WorkForm>) => {
    setFailure(undefined)
    setForm(current => ({...current, ...changes}))
  }

  const branch = form.branch ?? user?.branch
  const isChanged = (one: WorkForm, other: WorkForm) => one.branch !== other.branch || one.job !== other.job
  const isWorkChanged = isChanged(form, opened)
  const {data: offered, isLoading: isLoadingCodes} = useWorkCodes(idOfBranch(branch), form.job?.job_id)
  const complete = (one: WorkForm, other: WorkForm) => ({
    ...one,
    branch: one.branch ?? user?.branch,
    workCodes: knownCodes(one.workCodes, offered, isChanged(one, other)),
  })
  const filled = complete(form, opened)
  const revise = useRevise(currentTimeEntry, held, complete)
  const clock = () => {
    const {latitude = null, longitude = null} = location?.coords ?? {}
    return clockIn({
      eventRequest: {...workOf(filled), latitude, longitude},
      activeEntryAppends: appendsOf(filled),
    })
  }

  const isWork = form.segment === 0
  const problem = isReviseMode ? problemOf(form) : undefined
  const isRunning = Boolean(currentTimeEntry?.entry_id) && !currentTimeEntry?.end_date
  const isLocating = !isReviseMode && !location && !errorMessage
  // The user's own branch, or whether the chosen code may be booked there, is not known yet.
  const isChecking =
    isWork &&
    ((!form.branch && isUserLoading) || (isWorkChanged && form.workCodes.length > 0 && isLoadingCodes))

  const sendEvent = (target: string) =>
    heapEvent(`AmbrelApp - ${SECTIONS[title] ?? title} - Click - ${target}`)

  const isBusy = useRef(false)
  const [isUnderWay, setIsUnderWay] = useState(false)
  const isSaving = isUnderWay || isPending
  const save = async () => {
    // A second press may come before the button is drawn anew.
    if (isBusy.current) return
    isBusy.current = true
    setIsUnderWay(true)
    sendEvent('Save')
    setFailure(undefined)
    const reason = await (isReviseMode ? revise() : clock())
    if (!reason) {
      await onEntrySaved?.()
      return cancelPress()
    }
    setFailure(reason)
    isBusy.current = false
    setIsUnderWay(false)
  }
  const leave = async () => {
    if (hasInput && !(await askToDiscard('Discard this time?'))) return
    sendEvent('Close')
    cancelPress()
  }

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      // What was entered must outlast a failure: nobody leaves before the outcome is known.
      close={isSaving ? undefined : leave}
      showLoadingSpinner={isSaving}
      roundedEdges={false}
    >
      <ScrollView style={styles.fields} testID="timeEntryModal" {...scrollWhileTyping}>
        {isReviseMode ? (
          <View testID="timeEntryModalTimePickers">
            {day && <ApprovalWarningBanner startDate={formatDateToDay(day)} />}
            {isRunning && <Text style={styles.hint}>{REVISION_STATUS_MESSAGE.running}</Text>}
            <SegmentedControl
              values={SEGMENTS.map(segment => segment.title)}
              selectedIndex={form.segment}
              onTabPress={segment => {
                sendEvent(SEGMENTS[segment].title)
                change({segment})
              }}
            />
            <TimeSpanFields
              span={form}
              clock="phone"
              onChange={({startTime, endTime}) => change({startTime, endTime, isTimeChosen: true})}
              problem={form.isTimeChosen ? problem : undefined}
            />
          </View>
        ) : (
          <NoLocationWarning />
        )}
        {isWork && <Work form={filled} change={change} onPressLine={sendEvent} />}
      </ScrollView>
      <SaveFailure text={failure} />
      {isLocating && (
        <Text style={styles.hint}>Looking for your position. This takes half a minute at most.</Text>
      )}
      <Modal.ActionButton
        title="Save"
        disabled={isSaving || isLocating || isChecking || Boolean(problem)}
        onPress={save}
      />
    </Modal>
  )
}

type WorkProps = {
  form: WorkForm
  change: (changes: Partial<WorkForm>) => void
  onPressLine: (label: string) => void
}

type PickerName = 'Branch' | 'Asset' | 'Work Order' | 'Job' | 'Work Code'

/** What the time is booked to. */
function Work({form, change, onPressLine}: WorkProps) {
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
      <View style={styles.notes}>
        <Text style={styles.label}>Notes</Text>
        <TextArea
          value={notes}
          onChangeText={text => change({notes: text})}
          accessibilityLabel="Notes"
          autoCapitalize="none"
          autoCorrect={false}
          style={styles.input}
          testID="timeEntryModalNotesInput"
        />
      </View>

      <BranchSelector
        {...picker('Branch')}
        onBranchSelect={chosen => pick(chooseBranch(form, chosen, workCodes))}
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
  fields: {flex: 1},
  heading: {
    ...typography.textM,
    ...typography.semiBold,
    padding: 12,
    color: colors.text,
    textAlign: 'center',
  },
  notes: {gap: 8, padding: 16},
  label: {...typography.textM, color: colors.text},
  input: {height: 150},
  hint: {
    ...typography.textS,
    paddingHorizontal: 16,
    paddingTop: 8,
    color: colors.cvGray700,
    textAlign: 'center',
  },
}))
