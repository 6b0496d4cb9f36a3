import {createSlice} from './createSlice'
import type {PhotoUpload} from './photoUploads'
import {type Table, withoutRow} from './tables'
import type {TaskEntry} from './taskEntries'

/** What a user has written and photographed, and the server has not confirmed. */
export type Unsent = {texts: Table<TaskEntry>; photos: PhotoUpload[]}

type Source = {taskEntries: {byKey: Table<TaskEntry>}; photoUploads: {byUri: Table<PhotoUpload>}}

const isUnsentText = ({patch, status}: TaskEntry) =>
  ('text' in patch || 'note' in patch) && status !== 'confirmed' && status !== 'saved'

const isUnsentPhoto = ({status}: PhotoUpload) => status !== 'processing' && status !== 'finished'

/** Nothing if all has arrived. */
export function getUnsent({taskEntries, photoUploads}: Source): Unsent | undefined {
  const texts = Object.entries(taskEntries.byKey).filter(([, entry]) => isUnsentText(entry))
  const photos = Object.values(photoUploads.byUri).filter(isUnsentPhoto)
  return texts.length + photos.length > 0 ? {texts: Object.fromEntries(texts), photos} : undefined
}

// Phones are shared: it outlives a sign-out, but nobody else gets to see it. `unsentTexts` keeps the texts from one
// run of the app to the next.
const {on, reducer} = createSlice({byUser: {} as Table<Unsent>})
export const leftBehind = reducer

export const LEAVE_BEHIND = 'LEFT BEHIND / PUT'
export const leaveBehind = on(
  LEAVE_BEHIND,
  (userId: number, unsent: Unsent) => ({userId, unsent}),
  ({byUser}, {userId, unsent}) => ({byUser: {...byUser, [userId]: unsent}}),
)

export const REMOVE_LEFT_BEHIND = 'LEFT BEHIND / REMOVE'
export const removeLeftBehind = on(
  REMOVE_LEFT_BEHIND,
  (userId: number) => ({userId}),
  ({byUser}, {userId}) => ({byUser: withoutRow(byUser, userId)}),
)
