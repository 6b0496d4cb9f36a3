import {getAt, splitPath, withoutValueAt, withValueAt} from './dottedPath'
import {isRunningAsMobile} from './isRunningAsMobile'
import {JsonReader} from './JsonReader'
import {KernelCookies} from './KernelCookies'
import {getContext} from './KernelSettings'
import {RuntimeStorage} from './RuntimeStorage'

export type StorageStrategy = {
  get(path: string): unknown
  set(path: string, value: unknown): unknown
  remove(path: string): void
}

/** Stores nothing, because the app keeps its tokens in the device's secure store. */
export const MobileStorageStrategy: StorageStrategy = {
  get: () => undefined,
  set: () => undefined,
  remove: () => undefined,
}

const items = () => getContext().localStorage

const isStoredAsIs = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value)

const storeItem = (item: string, value: unknown) =>
  items()?.setItem(item, isStoredAsIs(value) ? String(value) : JSON.stringify(value))

const readItem = (item: string) => items()?.getItem(item) ?? undefined

/** Uses a web site's local store. The first part of a path names the item, the rest names a value in its JSON. */
export const WebStorageStrategy: StorageStrategy = {
  get(path) {
    const {item, rest} = splitPath(path)
    const text = readItem(item)
    return rest === undefined ? text : getAt(JsonReader.parse(text), rest)
  },
  set(path, value) {
    const {item, rest} = splitPath(path)
    storeItem(item, rest === undefined ? value : withValueAt(JsonReader.parse(readItem(item)), rest, value))
    return value
  },
  remove(path) {
    const {item, rest} = splitPath(path)
    if (rest === undefined) items()?.removeItem(item)
    else storeItem(item, withoutValueAt(JsonReader.parse(readItem(item)), rest))
  },
}

export const KernelStorage = {
  ...(isRunningAsMobile() ? MobileStorageStrategy : WebStorageStrategy),
  Cookies: KernelCookies,
  Session: RuntimeStorage,
}
