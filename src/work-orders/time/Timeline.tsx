import {useState} from 'react'

import {
  REVISION_STATUS_TYPE,
  type RevisionStatusOfEntry,
} from '@/api/work-order-service/useTimeEntryUserRevisionStatus'
import type {TimeEntry} from '@/api-types/time'
import {useAppSelector} from '@/store/hooks'
import {REVISION_STATUS_MESSAGE} from '@/time-cards/revisionMessages'

import {FORM_MODE_UPDATE_TIME} from './entryForm'
import {TimeEntryForm} from './TimeEntryForm'
import {TimelineItem} from './TimelineItem'
import {createTimeline, type TimelineEntry} from './timeRules'
import {UserTimesModal} from './UserTimesModal'

type Props = {
  workOrderId: number
  timeEntries: TimeEntry[]
  /** Running time is counted up to this moment. */
  now: number
}

type OpenEntry = TimelineEntry & {revisionStatus: RevisionStatusOfEntry}

/** Returns a warning to show before the user changes this entry, if there is one. */
function getWarning({entry, revisionStatus}: OpenEntry) {
  if (!entry.end_date) return REVISION_STATUS_MESSAGE.running
  const isSoftApproved = revisionStatus.revision_status_type === REVISION_STATUS_TYPE.softApproved
  return isSoftApproved ? REVISION_STATUS_MESSAGE.softApproved : undefined
}

/** Lists each entry of time on a work order. Users can correct their own entries. */
export function Timeline({workOrderId, timeEntries, now}: Props) {
  const activeUserId = useAppSelector(({auth}) => auth.user.user_id)
  // The open entry is kept here, not in its row. So what the user types isn't lost if the entry
  // is missing after a reload.
  const [open, setOpen] = useState<OpenEntry>()
  const close = () => setOpen(undefined)

  return (
    <>
      {createTimeline(timeEntries, now).map(item => (
        <TimelineItem
          key={item.entry.id ?? item.entry.entry_id}
          timelineItem={item}
          isForCurrentUser={item.entry.user?.user_id === activeUserId}
          onRevise={revisionStatus => setOpen({...item, revisionStatus})}
        />
      ))}
      {open &&
        (open.isOldEntry ? (
          <UserTimesModal isVisible timeEntry={open.entry} workOrderId={workOrderId} cancelPress={close} />
        ) : (
          <TimeEntryForm
            isVisible
            mode={FORM_MODE_UPDATE_TIME}
            title="Revise Time"
            entry={open.entry}
            workOrderId={workOrderId}
            cancelPress={close}
            revisionStatusMessage={getWarning(open)}
          />
        ))}
    </>
  )
}
