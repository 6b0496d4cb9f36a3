import type {Store} from 'redux'

import {readOrFail, writeOrFail} from '@/config/deviceStore'
import {logError} from '@/platform/logError'

import type {StoreState} from './rootReducer'
import {getUnsentEntries, putSignedOutEntries} from './signedOutEntries'

const STORAGE_KEY = 'UNSENT_ENTRIES'

type EntriesByUser = StoreState['signedOutEntries']['byUser']

function entriesIn({auth: {userId}, signedOutEntries: {byUser}, taskEntries}: StoreState): EntriesByUser {
  const own = getUnsentEntries({taskEntries})
  return userId && Object.keys(own).length > 0 ? {...byUser, [userId]: {...byUser[userId], ...own}} : byUser
}

function parse(text: string): EntriesByUser {
  try {
    return JSON.parse(text)
  } catch (error) {
    logError('Stored task entries', {error})
    return {}
  }
}

/** Keeps unsent entries for tasks on the device, because a phone may end the app at any time. */
export function persistUnsentEntries(store: Store<StoreState>) {
  /** What the device holds, as text. undefined until it has been read. */
  let onDevice: string | undefined
  let isBusy = false

  async function restore() {
    onDevice = (await readOrFail(STORAGE_KEY)) ?? '{}'
    for (const [id, entries] of Object.entries(parse(onDevice))) {
      const newer = store.getState().signedOutEntries.byUser[id]
      store.dispatch(putSignedOutEntries(Number(id), {...entries, ...newer}))
    }
  }

  async function save() {
    if (isBusy) return
    isBusy = true
    try {
      // Without reading first, the app would overwrite the entries of other users.
      if (onDevice === undefined) await restore()
      const latest = () => JSON.stringify(entriesIn(store.getState()))
      for (let text = latest(); text !== onDevice; text = latest()) {
        await writeOrFail(STORAGE_KEY, text)
        onDevice = text
      }
    } catch (error) {
      logError('Task entries on the device', {error}) // The next change of the store tries again.
    }
    isBusy = false
  }

  let seen: unknown[] = []
  store.subscribe(() => {
    const {auth, signedOutEntries, taskEntries} = store.getState()
    const parts = [auth.userId, signedOutEntries, taskEntries]
    if (parts.every((part, index) => part === seen[index])) return
    seen = parts
    void save()
  })
  void save()
}
