import type {FeedEvent} from '@/activity-feed/feedEvents'
import type {UserRecord} from '@/api-types/people'
import type {WorkOrderFile, WorkOrderImage, WorkOrderNote} from '@/api-types/workOrders'

/** The update log of a work order: its notes, photos, files and changes as one list of rows, the newest first. */

export const EVENT_TYPES = {
  IMAGE: 'image',
  FILE: 'file',
  NOTE: 'note',
  ACTIVITY: 'activity',
  HEADER: 'header',
} as const
type EventType = (typeof EVENT_TYPES)[keyof typeof EVENT_TYPES]

/** A photo that was uploaded as a file. It has a `fileUrl`, which images of the work order don't have. */
type PhotoFile = WorkOrderFile & {work_order_image_id?: string; image_url?: string}
export type LogPhoto = WorkOrderImage | PhotoFile

/** A group of uploads that one user made at about the same time. */
type Group<Type, Member> = {
  type: Type
  /** The type and a number. The numbers start again in each log. */
  id: string
  group_id: string
  creator: UserRecord | null
  user_id?: number
  date_created: string
  events: Member[]
}
export type ImageGroupItem = Group<'image', LogPhoto>
export type FileGroupItem = Group<'file', WorkOrderFile>
export type NoteItem = WorkOrderNote & {type: 'note'}
export type ActivityItemRecord = {
  type: 'activity'
  id: number
  action: string
  creator?: FeedEvent['user']
  date_created: string
  originalEvent: FeedEvent
}
/** The row between the log of a work order and the log of its parent. */
export type HeaderItem = {
  type: 'header'
  id: number
  parentWorkOrderId: number
  parentWorkOrderTypeId: number
}

export type UpdateLogItem = ImageGroupItem | FileGroupItem | NoteItem | ActivityItemRecord | HeaderItem

type Upload = LogPhoto | WorkOrderFile

/** Returns a unique key, because an image and a file may have the same id. */
export const getPhotoKey = (photo: LogPhoto) => String(photo.work_order_image_id ?? `file-${photo.id}`)

export function getEventType(record: object): EventType | undefined {
  const {work_order_image_id, metadata, work_order_event_id, note} = record as Partial<
    PhotoFile & WorkOrderNote & FeedEvent
  >
  if (work_order_image_id) return 'image'
  if (metadata) return metadata.mime_type?.includes('image') ? 'image' : 'file'
  if (work_order_event_id) return 'activity'
  return note ? 'note' : undefined
}

export const normalizeImageFields = (file: WorkOrderFile): PhotoFile =>
  file.fileUrl ? {...file, work_order_image_id: `file-${file.id}`, image_url: file.fileUrl} : file

export function splitOutImages(files: WorkOrderFile[] = []) {
  const isImage = (file: WorkOrderFile) => getEventType(file) === 'image'
  return {
    images: files.filter(isImage).map(normalizeImageFields),
    files: files.filter(file => !isImage(file)),
  }
}

export const processFeed = (feedEvents?: FeedEvent[]): ActivityItemRecord[] =>
  Array.isArray(feedEvents)
    ? feedEvents.map(event => ({
        type: 'activity',
        id: event.id,
        action: event.action,
        creator: event.user,
        date_created: event.event_time,
        originalEvent: event,
      }))
    : []

type Dated = {date_created: string}
type Created = Dated & {creator: UserRecord | null}

const MINUTE_MS = 60_000
const GROUP_MINUTES = 15

/** This runs for each comparison when hundreds of rows are sorted. The date library would take five times as long. */
const timeOf = ({date_created}: Dated) => Date.parse(date_created) || 0
const userOf = ({creator}: Created) => creator?.user_id ?? 0

/** Puts the newest first. Uploads within a few minutes are sorted by user, so that they can be grouped. */
export function compareGroupableEvents(a: Created, b: Created) {
  const minutes = Math.trunc((timeOf(b) - timeOf(a)) / MINUTE_MS)
  return Math.sign(Math.abs(minutes) < GROUP_MINUTES ? userOf(a) - userOf(b) : minutes)
}

export const compareByDate = (a: Dated, b: Dated) => Math.sign(timeOf(b) - timeOf(a))

export const isUserOrTimeDifferent = (userId: number | undefined, time: string, record: Created) =>
  record.creator?.user_id !== userId ||
  Math.abs(timeOf(record) - timeOf({date_created: time})) > GROUP_MINUTES * MINUTE_MS

export function groupEventType<Type extends 'image' | 'file', Member extends Upload>(
  type: Type,
  records: Member[],
) {
  const groups: Group<Type, Member>[] = []
  for (const record of [...records].sort(compareGroupableEvents)) {
    let group = groups.at(-1)
    if (!group || isUserOrTimeDifferent(group.user_id, group.date_created, record)) {
      const {creator, date_created} = record
      const id = `${type}-${groups.length + 1}`
      group = {type, id, group_id: id, creator, user_id: creator?.user_id, date_created, events: []}
      groups.push(group)
    }
    group.events.push(record)
  }
  return groups
}

export function createUpdateLog(
  notes: WorkOrderNote[] = [],
  images: WorkOrderImage[] = [],
  files: WorkOrderFile[] = [],
  feedEvents: FeedEvent[] = [],
): UpdateLogItem[] {
  const {images: photoFiles, files: otherFiles} = splitOutImages(files)
  return [
    ...notes.map(note => ({...note, type: EVENT_TYPES.NOTE})),
    ...groupEventType<'image', LogPhoto>('image', [...images, ...photoFiles]),
    ...groupEventType('file', otherFiles),
    ...processFeed(feedEvents),
  ].sort(compareByDate)
}
