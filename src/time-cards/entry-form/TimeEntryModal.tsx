import {Text, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {useLocation} from '@/components/location/LocationContext'
import {SaveFailure} from '@/components/SaveFailure'
import {FormScrollView} from '@/platform/FormScrollView'
import {Modal} from '@/ui-kit/Modal'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDateToDay} from '../dates'
import {ApprovalWarningBanner} from '../day/ApprovalWarningBanner'
import type {ActiveEntry} from '../queries/activeEntry'
import {REVISION_STATUS_MESSAGE} from '../revisionMessages'
import {NoLocationWarning} from './NoLocationWarning'
import {SEGMENTS} from './segments'
import {problemOf} from './timeSpan'
import {TimeSpanFields} from './TimeSpanFields'
import {
  TIME_ENTRY_CHANGE_WORK_TITLE,
  TIME_ENTRY_CLOCK_IN_TITLE,
  TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE,
} from './titles'
import {useEntryForm} from './useEntryForm'
import {useTimeSaving} from './useTimeSaving'
import {WorkFields} from './WorkFields'
import type {WorkForm} from './workForm'

type Props = {
  /** One of the titles in `titles.ts`. */
  title: string
  isVisible: boolean
  /** Adds or changes past time. Without it, the form changes the clock now. */
  isReviseMode?: boolean
  /** The entry whose values fill the form. */
  currentTimeEntry?: ActiveEntry | null
  /** An instant on the day to which past time belongs. */
  day?: string
  cancelPress: () => void
  /** Called after saving. The form closes when this has finished. */
  onEntrySaved?: () => void | Promise<void>
}

/** The page names under which the analytics count the events of a form. */
const SECTIONS: Record<string, string> = {
  [TIME_ENTRY_CLOCK_IN_TITLE]: 'Clock In Page',
  [TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE]: 'Revise Time/Work',
}

/**
 * The form of the time cards. It clocks in, changes the current work, or adds and corrects past time. Mount it only
 * while it is open.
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
  const {form, change, hasInput, send} = useEntryForm({
    isReviseMode,
    isOnClock: title === TIME_ENTRY_CHANGE_WORK_TITLE,
    entry: currentTimeEntry,
    day,
  })
  const {save, leave, isSaving, failure, forgetFailure} = useTimeSaving({
    send,
    onSaved: onEntrySaved,
    close: cancelPress,
    hasInput,
    topic: 'Time Cards',
  })

  const isWork = !isReviseMode || form.segment === 0
  const problem = isReviseMode ? problemOf(form) : undefined
  const isEntryRunning = Boolean(currentTimeEntry?.entry_id) && !currentTimeEntry?.end_date
  const isLocating = !isReviseMode && !location && !errorMessage

  const sendEvent = (target: string) =>
    heapEvent(`AmbrelApp - ${SECTIONS[title] ?? title} - Click - ${target}`)
  const edit = (changes: Partial<WorkForm>) => {
    forgetFailure()
    change(changes)
  }

  return (
    <Modal
      title={title}
      isVisible={isVisible}
      close={async () => {
        if (await leave()) sendEvent('Close')
      }}
      showLoadingSpinner={isSaving}
      roundedEdges={false}
    >
      <FormScrollView style={styles.fields} testID="timeEntryModal">
        {isReviseMode ? (
          <View testID="timeEntryModalTimePickers">
            {day && <ApprovalWarningBanner startDate={formatDateToDay(day)} />}
            {isEntryRunning && <Text style={styles.hint}>{REVISION_STATUS_MESSAGE.running}</Text>}
            <SegmentedControl
              values={SEGMENTS.map(segment => segment.title)}
              selectedIndex={form.segment}
              onTabPress={segment => {
                sendEvent(SEGMENTS[segment].title)
                edit({segment})
              }}
            />
            <TimeSpanFields
              span={form}
              clock="phone"
              onChange={({startTime, endTime}) => edit({startTime, endTime, isTimeChosen: true})}
              problem={form.isTimeChosen ? problem : undefined}
            />
          </View>
        ) : (
          <NoLocationWarning />
        )}
        {isWork && <WorkFields form={form} change={edit} onPressLine={sendEvent} />}
      </FormScrollView>
      <SaveFailure text={failure} />
      {isLocating && <Text style={styles.hint}>Finding your location. This takes up to half a minute.</Text>}
      <Modal.ActionButton
        title="Save"
        disabled={isSaving || isLocating || Boolean(problem)}
        onPress={() => {
          sendEvent('Save')
          save()
        }}
      />
    </Modal>
  )
}

const useStyles = surfaceStyles(colors => ({
  fields: {flex: 1},
  hint: {
    ...typography.textS,
    paddingHorizontal: 16,
    paddingTop: 8,
    color: colors.cvGray700,
    textAlign: 'center',
  },
}))
