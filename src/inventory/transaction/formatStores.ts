import {compareTexts} from '@/utils/texts'

import type {Store} from '../service/records'

/** A store in the list. If it is `disabled`, it is only there as the parent of other stores, and can't be chosen. */
export type StoreRow = Store & {disabled?: boolean}

const byName = (a: Store, b: Store) => compareTexts(a.name, b.name)

/** Returns the stores by name, each with its child stores below it. */
export function formatStores(stores?: Store[] | null): StoreRow[] {
  const children = (stores ?? []).filter(({parent}) => parent)
  const topLevel = new Map<number, StoreRow>()
  for (const store of stores ?? []) if (!store.parent) topLevel.set(store.id, store)
  for (const {parent} of children)
    if (!topLevel.has(parent!.id)) topLevel.set(parent!.id, {...parent!, disabled: true})

  return [...topLevel.values()]
    .sort(byName)
    .flatMap(store => [store, ...children.filter(({parent}) => parent!.id === store.id).sort(byName)])
}

/** Returns a unique key. A store may be in the list twice: below its own parent, and as the parent of others. */
export const keyOfStore = ({id, disabled = false}: StoreRow) => `${id} ${disabled}`

const contains = (text: string | undefined, search: string) =>
  (text ?? '').toLowerCase().includes(search.toLowerCase())

export const findStores = (stores: StoreRow[], search: string) =>
  stores.filter(({name, parent}) => contains(name, search) || contains(parent?.name, search))
