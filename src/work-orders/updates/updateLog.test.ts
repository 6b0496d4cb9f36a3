import type {FeedEvent} from '@/activity-feed/feedEvents'
import type {WorkOrderFile, WorkOrderImage, WorkOrderNote} from '@/api-types/workOrders'

import {createUpdateLog} from './updateLog'

const at = (time: string) => `2026-10-12T${time}Z`
const by = (user_id: number, time: string) => ({creator: {user_id}, date_created: at(time)})

const image = (id: number, user: number, time: string) =>
  ({id, work_order_image_id: id, image_url: `${id}.jpg`, ...by(user, time)}) as WorkOrderImage
const note = (id: number, time: string) => ({id, note: 'Leaks', ...by(1, time)}) as WorkOrderNote
const file = (id: number, mime_type: string | undefined, time: string, fileUrl = `https://cdn/${id}`) =>
  ({id, url: String(id), fileUrl, ...(mime_type && {metadata: {mime_type}}), ...by(1, time)}) as WorkOrderFile

/** Describes each row and its content in short. */
const told = (rows: ReturnType<typeof createUpdateLog>) =>
  rows.map(row => ('events' in row ? `${row.id}: ${row.events.map(({id}) => id)}` : `${row.type} ${row.id}`))

it.each([
  ['14 minutes apart', ['10:14:00', '10:00:00'], ['image-1: 1,2']],
  ['exactly 15 minutes apart', ['10:15:00', '10:00:00'], ['image-1: 1,2']],
  ['15.5 minutes apart', ['10:15:30', '10:00:00'], ['image-1: 1', 'image-2: 2']],
  [
    '10 minutes apart each, but 20 minutes in total',
    ['10:20:00', '10:10:00', '10:00:00'],
    ['image-1: 1,2', 'image-2: 3'],
  ],
])('groups photos of one user within 15 minutes: %s', (_, times, groups) => {
  expect(
    told(
      createUpdateLog(
        [],
        times.map((time, index) => image(index + 1, 1, time)),
      ),
    ),
  ).toEqual(groups)
})

it('keeps the uploads of one user together when a colleague uploads between them', () => {
  const images = [image(1, 7, '10:06:00'), image(2, 3, '10:05:00'), image(3, 7, '10:04:00')]
  expect(told(createUpdateLog([], images))).toEqual(['image-2: 1,3', 'image-1: 2'])
})

it('sorts notes, photos, files and changes by time, and does not change the given lists', () => {
  const files = [
    file(4, 'image/png', '09:00:00'),
    file(5, 'application/pdf', '10:00:00'),
    file(6, undefined, '10:01:00'),
  ]
  const images = [image(8, 1, '08:50:00'), image(9, 1, '10:00:00')]
  const event = {
    id: 123,
    action: 'Closed the work order',
    event_time: at('10:00:00'),
    work_order_event_id: 123,
  }
  const given = JSON.stringify([files, images])
  const log = createUpdateLog([note(1, '09:30:00'), note(2, '10:00:00')], images, files, [event as FeedEvent])

  // If rows have the same time, notes come first, then photos, files and changes.
  expect(told(log)).toEqual(['note 2', 'image-1: 9', 'file-1: 5,6', 'activity 123', 'note 1', 'image-2: 8,4'])
  expect(log.at(-1)).toMatchObject({
    events: [{image_url: '8.jpg'}, {image_url: 'https://cdn/4', fileUrl: 'https://cdn/4'}],
  })
  expect(JSON.stringify([files, images])).toBe(given)
})

it('returns an empty log if there is no data', () => {
  expect(createUpdateLog()).toEqual([])
  expect(createUpdateLog([], [], [], 'none' as never)).toEqual([])
})
