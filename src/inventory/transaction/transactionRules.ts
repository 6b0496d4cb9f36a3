import type {InputTransactionItem, Part, Provider, Store, StorePart} from '../service/records'

type Quantity = {currentQuantity: number}
/**
 * A part in the request. A part from a store has the store's price. For a part from the catalogue,
 * the user enters the price.
 */
export type NewTransactionItem = (StorePart & Quantity) | (Part & Quantity & {cost?: number})

/** A request for parts that the user is preparing. */
export type NewTransaction = {
  memo: string
  selectedStore?: Store
  selectedProvider?: Provider
  transactionItems: NewTransactionItem[]
}

export const emptyTransaction = (): NewTransaction => ({memo: '', transactionItems: []})

export const partOf = (item: StorePart | Part): Part => ('part' in item ? item.part : item)

/** Returns how many a work order can take from a store: those that are free, and those reserved for this work order. */
export const getQuantityOnHand = ({availableQuantity, reservedQuantity}: StorePart) =>
  (availableQuantity ?? 0) + (reservedQuantity ?? 0)

export const getMaximum = (item: NewTransactionItem) => ('part' in item ? getQuantityOnHand(item) : undefined)

export const withPart = (items: NewTransactionItem[], part: StorePart | Part): NewTransactionItem[] =>
  items.some(({id}) => id === part.id) ? items : [...items, {...part, currentQuantity: 1}]

export const withChange = (items: NewTransactionItem[], changed: NewTransactionItem) =>
  items.map(item => (item.id === changed.id ? changed : item))

const hasQuantity = (item: NewTransactionItem) =>
  item.currentQuantity > 0 && item.currentQuantity <= (getMaximum(item) ?? Infinity)

const hasCost = (item: NewTransactionItem) => 'part' in item || (item.cost ?? -1) >= 0

/** Whether there are parts to request, and each has a possible quantity and a price. */
export const hasParts = (items: NewTransactionItem[]) =>
  items.length > 0 && items.every(item => hasQuantity(item) && hasCost(item))

export type PartsRequest = {
  memo?: string
  storeId?: number
  workOrderId: number
  transactionItems: InputTransactionItem[]
}

export const toRequest = (
  {memo, selectedStore, transactionItems}: NewTransaction,
  workOrderId: number,
): PartsRequest => ({
  memo: memo ? memo.trim() : undefined,
  storeId: selectedStore?.id,
  workOrderId,
  transactionItems: transactionItems.map(item => ({
    costPerItem: item.cost ?? undefined,
    quantity: item.currentQuantity,
    partId: partOf(item).id,
  })),
})
