import {useState} from 'react'

import {REVISION_STATUS_TYPE} from '@/api/work-order-service/useTimeEntryUserRevisionStatus'
import type {RevisionStatus, TimeEntry} from '@/api-types/time'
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
  /** Time that still runs counts up to then. */
  loadedAt: number
}

type OpenEntry = TimelineEntry & {revisionStatus: Partial<RevisionStatus>}

/** What will come of a change. */
function getWarning({entry, revisionStatus}: OpenEntry) {
  if (!entry.end_date) return REVISION_STATUS_MESSAGE.running
  const isSoftApproved = revisionStatus.revision_status_type === REVISION_STATUS_TYPE.softApproved
  return isSoftApproved ? REVISION_STATUS_MESSAGE.softApproved : undefined
}

/** Each stretch of time on a work order. One's own can be corrected. */
export function Timeline({workOrderId, timeEntries, loadedAt}: Props) {
  const activeUserId = useAppSelector(({auth}) => auth.user.user_id)
  // Kept here and not in its row: what is typed outlasts a reload in which that entry is missing.
  const [open, setOpen] = useState<OpenEntry>()
  const close = () => setOpen(undefined)

  return (
    <>
      {createTimeline(timeEntries, loadedAt).map(item => (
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
