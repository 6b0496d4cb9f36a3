import type {Store} from 'redux'

import {readOrFail, writeOrFail} from '@/config/deviceStore'
import {logError} from '@/platform/logError'

import {getUnsentTexts, leaveBehind} from './leftBehind'
import type {StoreState} from './rootReducer'

const STORAGE_KEY = 'UNSENT_TEXTS'

type TextsByUser = StoreState['leftBehind']['byUser']

function textsIn({auth: {userId}, leftBehind: {byUser}, taskEntries}: StoreState): TextsByUser {
  const own = getUnsentTexts({taskEntries})
  return userId && Object.keys(own).length > 0 ? {...byUser, [userId]: {...byUser[userId], ...own}} : byUser
}

function parse(text: string): TextsByUser {
  try {
    return JSON.parse(text)
  } catch (error) {
    logError('Stored texts', {error})
    return {}
  }
}

/** Phones end apps at will: what was typed without a signal outlives that on the device, as photos do. */
export function keepUnsentTexts(store: Store<StoreState>) {
  /** As far as we know. */
  let onDevice: string | undefined
  let isBusy = false

  async function restore() {
    onDevice = (await readOrFail(STORAGE_KEY)) ?? '{}'
    for (const [id, texts] of Object.entries(parse(onDevice))) {
      const newer = store.getState().leftBehind.byUser[id]
      store.dispatch(leaveBehind(Number(id), {...texts, ...newer}))
    }
  }

  async function save() {
    if (isBusy) return
    isBusy = true
    try {
      // Unread, the texts of others would be written over.
      if (onDevice === undefined) await restore()
      const latest = () => JSON.stringify(textsIn(store.getState()))
      for (let text = latest(); text !== onDevice; text = latest()) {
        await writeOrFail(STORAGE_KEY, text)
        onDevice = text
      }
    } catch (error) {
      logError('Texts on the device', {error}) // The next change tries again.
    }
    isBusy = false
  }

  let seen: unknown[] = []
  store.subscribe(() => {
    const {auth, leftBehind, taskEntries} = store.getState()
    const parts = [auth.userId, leftBehind, taskEntries]
    if (parts.every((part, index) => part === seen[index])) return
    seen = parts
    void save()
  })
  void save()
}
