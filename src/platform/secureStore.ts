import * as SecureStore from 'expo-secure-store'

import type {SecureStore as SecureStoreType} from './secureStore.types'
import {takeTurns} from './takeTurns'

/** Some phones refuse a longer entry, and tokens with many claims are longer. */
const MAX_ENTRY_LENGTH = 2000

// The position is reported while the phone is locked in a pocket, and each report needs a token. No backup takes it to
// another phone.
const options = {keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY}

const read = (key: string) => SecureStore.getItemAsync(key, options)
const write = (key: string, value: string) => SecureStore.setItemAsync(key, value, options)
const erase = (key: string) => SecureStore.deleteItemAsync(key, options)

/**
 * A value lies in numbered pieces of one of two sets, "a" or "b"; the entry under the key itself says which set
 * and how many pieces. A new value fills the other set first, and that one entry then switches over to it: an
 * app that is killed half-way keeps the whole old value.
 */
type Head = {set: 'a' | 'b'; pieces: number}

const pieceKey = (key: string, set: string, index: number) => `${key}.${set}.${index}`

async function readHead(key: string): Promise<Head | null> {
  const head = await read(key)
  return head === null ? null : {set: head[0] as Head['set'], pieces: Number(head.slice(1))}
}

/** Counts the pieces by looking: a write that was cut short left some that no entry tells of. */
async function erasePieces(key: string, set: string) {
  let pieces = 0
  while ((await read(pieceKey(key, set, pieces))) !== null) pieces++
  // From the last to the first, so that looking finds the rest if this is cut short too.
  while (pieces > 0) await erase(pieceKey(key, set, --pieces))
}

async function getItem(key: string) {
  const head = await readHead(key)
  if (!head) return null
  const indexes = Array.from({length: head.pieces}, (_, index) => index)
  const pieces = await Promise.all(indexes.map(index => read(pieceKey(key, head.set, index))))
  if (pieces.includes(null)) throw new Error(`The secure store has lost a part of "${key}"`)
  return decodeURIComponent(pieces.join(''))
}

async function setItem(key: string, value: string) {
  const before = await readHead(key)
  const set = before?.set === 'a' ? 'b' : 'a'
  await erasePieces(key, set)
  // Plain letters only, so that a piece's length is its size and no character is cut in two.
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

/** One operation at a time: a read must not meet a write half-way. */
const inTurn = takeTurns(1)

export const secureStore: SecureStoreType = {
  getItem: key => inTurn(() => getItem(key)),
  setItem: (key, value) => inTurn(() => setItem(key, value)),
  removeItem: key => inTurn(() => removeItem(key)),
}
