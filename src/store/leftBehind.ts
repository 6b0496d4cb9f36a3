import {createSlice} from './createSlice'
import {type Table, withoutRow} from './tables'
import type {TaskEntry} from './taskEntries'

/** What a user has written for tasks, by its key. */
type Texts = Table<TaskEntry>

const isUnsent = ({patch, status}: TaskEntry) =>
  ('text' in patch || 'note' in patch) && status !== 'confirmed' && status !== 'saved'

/** What the server has not confirmed. */
export const getUnsentTexts = ({taskEntries}: {taskEntries: {byKey: Texts}}): Texts =>
  Object.fromEntries(Object.entries(taskEntries.byKey).filter(([, entry]) => isUnsent(entry)))

// Phones are shared: it outlives a sign-out, but nobody else gets to see it. `unsentTexts` keeps it on the device.
const {on, reducer} = createSlice({byUser: {} as Table<Texts>})
export const leftBehind = reducer

export const LEAVE_BEHIND = 'LEFT BEHIND / PUT'
export const leaveBehind = on(
  LEAVE_BEHIND,
  (userId: number, texts: Texts) => ({userId, texts}),
  ({byUser}, {userId, texts}) =>
    Object.keys(texts).length > 0 ? {byUser: {...byUser, [userId]: {...byUser[userId], ...texts}}} : {},
)

export const REMOVE_LEFT_BEHIND = 'LEFT BEHIND / REMOVE'
export const removeLeftBehind = on(
  REMOVE_LEFT_BEHIND,
  (userId: number) => ({userId}),
  ({byUser}, {userId}) => ({byUser: withoutRow(byUser, userId)}),
)
