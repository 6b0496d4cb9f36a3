import {slice} from './slice'
import {type Table, withoutRow} from './tables'
import type {TaskEntry} from './taskEntries'

/** What one user has entered for tasks. `getEntryKey` makes the keys. */
type Entries = Table<TaskEntry>

const isUnsent = ({status}: TaskEntry) => status !== 'confirmed' && status !== 'saved'

/** Returns the entries that the server has not confirmed. */
export const getUnsentEntries = ({taskEntries}: {taskEntries: {byKey: Entries}}): Entries =>
  Object.fromEntries(Object.entries(taskEntries.byKey).filter(([, entry]) => isUnsent(entry)))

// Unsent entries of users who have signed out. They wait here until their user signs in again, because phones are
// shared and no other user may see them. `unsentEntries` keeps them on the device.
const {on, reducer} = slice({byUser: {} as Table<Entries>})
export const signedOutEntries = reducer

export const PUT_SIGNED_OUT_ENTRIES = 'SIGNED-OUT ENTRIES / PUT'
export const putSignedOutEntries = on(
  PUT_SIGNED_OUT_ENTRIES,
  (userId: number, entries: Entries) => ({userId, entries}),
  ({byUser}, {userId, entries}) =>
    Object.keys(entries).length > 0 ? {byUser: {...byUser, [userId]: {...byUser[userId], ...entries}}} : {},
)

export const REMOVE_SIGNED_OUT_ENTRIES = 'SIGNED-OUT ENTRIES / REMOVE'
export const removeSignedOutEntries = on(
  REMOVE_SIGNED_OUT_ENTRIES,
  (userId: number) => ({userId}),
  ({byUser}, {userId}) => ({byUser: withoutRow(byUser, userId)}),
)
