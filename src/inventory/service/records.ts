import type {ItemStatus, TransactionStatus, TransactionType, Values} from './enumerations'

export type Provider = {id: number; name: string}

export type Part = {
  id: number
  partType?: {id: number; description?: string | null} | null
  provider?: Provider | null
  partNumber?: string | null
}

/** A part with its quantity on one work order. Some stores have parts without a price. */
export type PartOnWorkOrder = {part?: Part | null; quantity: number; costPerItem: number | null}

type StoreDetails = {
  __typename: 'Branch' | 'NamedStore' | 'Store'
  id: number
  name: string
  /** Only branches have this id. */
  branchId?: number
}
export type Store = StoreDetails & {parent?: StoreDetails | null}

/** A part as one store has it. */
export type StorePart = {
  id: number
  part: Part
  cost?: number | null
  location?: string | null
  max?: number | null
  threshold?: number | null
  total?: number | null
  availableQuantity?: number | null
  /** How many are reserved there for the work order of the request. */
  reservedQuantity?: number | null
  children?: {store: {name: string}; quantity: number}[] | null
}

type TransactionEntity =
  {id: number; providerName: string} | {id: number; name: string; companyId: number; branchId?: number}

/** A movement of parts from one place to another. */
export type Transaction = {
  id: number
  fromId?: number | null
  toId?: number | null
  from?: TransactionEntity | null
  to?: TransactionEntity | null
  dateCompleted?: string | null
  dateCancelled?: string | null
  createdBy?: string | null
  modifiedBy?: string | null
  memo?: string | null
  customId?: string | null
  transactionStatus?: Values<typeof TransactionStatus> | null
  transactionType?: Values<typeof TransactionType> | null
  transactionItems?: TransactionItem[] | null
}

type TransactionItem = {
  id: number
  quantityOrdered?: number | null
  quantityReceived?: number | null
  costPerItem?: number | null
  itemStatus?: Values<typeof ItemStatus> | null
  part: Part
}

/** One line of a transaction as it is sent. */
export type InputTransactionItem = {costPerItem?: number; quantity: number; partId: number}
