import * as SecureStore from 'expo-secure-store'

import {limitConcurrency} from './limitConcurrency'
import type {SecureStore as SecureStoreType} from './secureStore.types'

/** The longest text for one entry. Some phones refuse longer ones, and tokens with many claims are longer. */
const MAX_ENTRY_LENGTH = 2000

// The app must be able to read tokens while the phone is locked, because it also reports the position then. "This
// device only" keeps the entries out of backups to other phones.
const options = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY}

const read = (key: string) => SecureStore.getItemAsync(key, options)
const write = (key: string, value: string) => SecureStore.setItemAsync(key, value, options)
const erase = (key: string) => SecureStore.deleteItemAsync(key, options)

/**
 * The entry under the key itself. It says in which of two sets, "a" or "b", the value is stored, and in how many
 * numbered pieces. A new value is first written to the other set. Then this entry changes to that set. If the app is
 * killed before that, the whole old value is still there.
 */
type Head = {set: 'a' | 'b'; pieces: number}

const pieceKey = (key: string, set: string, index: number) => `${key}.${set}.${index}`

function toHead(entry: string | null): Head | undefined {
  const [, set, pieces] = entry?.match(/^([ab])(\d+)$/) ?? []
  return set ? {set: set as Head['set'], pieces: Number(pieces)} : undefined
}

/** Erases all pieces of a set. It looks for each piece, because an interrupted write may have left uncounted pieces. */
async function erasePieces(key: string, set: string) {
  let pieces = 0
  while ((await read(pieceKey(key, set, pieces))) !== null) pieces++
  // Erase from the last piece to the first. If this is interrupted too, the next search still finds the rest.
  while (pieces > 0) await erase(pieceKey(key, set, --pieces))
}

async function getItem(key: string) {
  const entry = await read(key)
  const head = toHead(entry)
  // An earlier version of the app may have stored the whole value here. After the update, its user stays signed in.
  if (!head) return entry
  const indexes = Array.from({length: head.pieces}, (_, index) => index)
  const pieces = await Promise.all(indexes.map(index => read(pieceKey(key, head.set, index))))
  if (pieces.includes(null)) throw new Error(`The secure store has lost a part of "${key}"`)
  return decodeURIComponent(pieces.join(''))
}

async function setItem(key: string, value: string) {
  const before = toHead(await read(key))
  const set = before?.set === 'a' ? 'b' : 'a'
  await erasePieces(key, set)
  // Use only ASCII characters. Then the length of a piece is its size in bytes, and no character is cut in two.
  const text = encodeURIComponent(value)
  const pieces = Math.ceil(text.length / MAX_ENTRY_LENGTH)
  for (let index = 0; index < pieces; index++) {
    const start = index * MAX_ENTRY_LENGTH
    await write(pieceKey(key, set, index), text.slice(start, start + MAX_ENTRY_LENGTH))
  }
  await write(key, `${set}${pieces}`)
  if (before) await erasePieces(key, before.set)
}

async function removeItem(key: string) {
  await erase(key)
  await erasePieces(key, 'a')
  await erasePieces(key, 'b')
}

/** Runs one operation at a time, so that nobody reads a value that is only half written. */
const inTurn = limitConcurrency(1)

export const secureStore: SecureStoreType = {
  getItem: key => inTurn(() => getItem(key)),
  setItem: (key, value) => inTurn(() => setItem(key, value)),
  removeItem: key => inTurn(() => removeItem(key)),
}
