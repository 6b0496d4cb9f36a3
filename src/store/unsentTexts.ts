import type {Store} from 'redux'

import {getItem, setItem} from '@/config/deviceStore'
import {logError} from '@/platform/logError'

import {getUnsent, leaveBehind, type Unsent} from './leftBehind'
import type {StoreState} from './rootReducer'

const STORAGE_KEY = 'UNSENT_TEXTS'

type Texts = Record<string, Unsent['texts']>

/** Of all who use the device, each under their id. */
function textsIn(state: StoreState): Texts {
  const {userId} = state.auth
  const own = userId && getUnsent(state)
  const all: Record<string, Unsent> = {...state.leftBehind.byUser, ...(own && {[userId]: own})}
  return Object.fromEntries(
    Object.entries(all).flatMap(([id, {texts}]) => (Object.keys(texts).length > 0 ? [[id, texts]] : [])),
  )
}

function read(text: string): Texts {
  try {
    return JSON.parse(text)
  } catch (error) {
    logError('Stored texts', {error})
    return {}
  }
}

/** Phones end apps at will: what was typed without a signal outlives that on the device, as photos do. */
export async function keepUnsentTexts(store: Store<StoreState>) {
  const text = await getItem(STORAGE_KEY)
  for (const [id, texts] of Object.entries(text ? read(text) : {})) {
    const photos = store.getState().leftBehind.byUser[id]?.photos ?? []
    store.dispatch(leaveBehind(Number(id), {texts, photos}))
  }
  let onDevice = text ?? '{}'
  let writing = Promise.resolve()
  let seen: unknown[] = []
  store.subscribe(() => {
    const state = store.getState()
    const parts = [state.taskEntries, state.leftBehind, state.auth.userId]
    if (parts.every((part, index) => part === seen[index])) return
    seen = parts
    const next = JSON.stringify(textsIn(state))
    if (next === onDevice) return
    onDevice = next
    writing = writing.then(() => setItem(STORAGE_KEY, next))
  })
}
