import {createSlice} from './createSlice'
import {type Table, withoutRow} from './tables'
import type {TaskEntry} from './taskEntries'

/** What a user has entered for tasks, by its key. */
type Entries = Table<TaskEntry>

const isUnsent = ({status}: TaskEntry) => status !== 'confirmed' && status !== 'saved'

/** What the server has not confirmed. */
export const getUnsentEntries = ({taskEntries}: {taskEntries: {byKey: Entries}}): Entries =>
  Object.fromEntries(Object.entries(taskEntries.byKey).filter(([, entry]) => isUnsent(entry)))

// Phones are shared: it outlives a sign-out, but nobody else gets to see it. `unsentEntries` keeps it on the device.
const {on, reducer} = createSlice({byUser: {} as Table<Entries>})
export const leftBehind = reducer

export const LEAVE_BEHIND = 'LEFT BEHIND / PUT'
export const leaveBehind = on(
  LEAVE_BEHIND,
  (userId: number, entries: Entries) => ({userId, entries}),
  ({byUser}, {userId, entries}) =>
    Object.keys(entries).length > 0 ? {byUser: {...byUser, [userId]: {...byUser[userId], ...entries}}} : {},
)

export const REMOVE_LEFT_BEHIND = 'LEFT BEHIND / REMOVE'
export const removeLeftBehind = on(
  REMOVE_LEFT_BEHIND,
  (userId: number) => ({userId}),
  ({byUser}, {userId}) => ({byUser: withoutRow(byUser, userId)}),
)
