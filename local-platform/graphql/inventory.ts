import {GraphQLError} from 'graphql'

import type {StorePartInventoryVariables} from '@/inventory/service/documents'
import type {InputTransactionItem} from '@/inventory/service/records'

import type {Platform} from '../platform'
import {visibilityTo} from '../resources/workOrders'
import {
  mayTakeFrom,
  type Part,
  type Provider,
  type Stock,
  type Store,
  type Transaction,
} from '../seed/inventory'
import type {Person} from '../seed/seed'
import type {GraphqlService} from './graphqlService'
import {inventorySchema} from './inventorySchema'

const VIEW = 'CAN_VIEW_INVENTORY'
const REQUEST = 'CAN_REQUEST_PARTS_ON_WORK_ORDER_BY_STORE_ID'
const PURCHASE = 'CAN_PURCHASE_PARTS_FOR_WORK_ORDER_BY_STORE_ID'

type Page = {size?: number; offset?: number}
type Request = {memo?: string; transactionItems?: InputTransactionItem[]}

/** Answers with an error. The HTTP status is still 200: the app reads the kind of the error from `status_code`. */
function refuse(status_code: number, message: string): never {
  throw new GraphQLError(message, {extensions: {status_code}})
}

/** Whether the value passes a filter. If the request doesn't contain the filter, every value passes. */
const among = <Value>(wanted: Value[] | undefined, value: Value | null) =>
  !wanted || (value !== null && wanted.includes(value))

const cut = <Entry>(entries: Entry[], {size, offset = 0}: Page) =>
  entries.slice(offset, size && offset + size)

const contains = (text: string | null, search = '') =>
  (text ?? '').toLowerCase().includes(search.toLowerCase())

const matches = ({partType, provider, partNumber}: Part, search?: string) =>
  contains([partType.description, provider.name, partNumber].join(' '), search)

const toStorePart = (stock: Stock, stocks: Stock[]) => ({
  ...stock,
  availableQuantity: stock.available,
  reservedQuantity: ({targetId}: {targetId: number}) => stock.reserved[targetId] ?? 0,
  children: stocks
    .filter(({store, part}) => store.parent === stock.store && part === stock.part)
    .map(({store, total}) => ({store, quantity: total})),
})

const toAnswer = ({items, from, ...transaction}: Transaction) => ({
  ...transaction,
  from,
  fromId: from.id,
  transactionItems: items.map(({quantity, cost, ...item}) => ({
    ...item,
    quantityOrdered: quantity,
    quantityReceived: transaction.transactionStatus === 'COMPLETED' ? quantity : 0,
    costPerItem: cost,
    itemStatus: transaction.transactionStatus === 'COMPLETED' ? 'RECEIVED' : 'ORDERED',
  })),
})

/** Returns what the user may do with parts, and in which stores. */
function permissionsOf(user: Person, stores: Map<number, Store>) {
  if (user.read_only) return []
  const open = [...stores.values()].filter(store => mayTakeFrom(user, store))
  const purchases = user.security_level_id < 4 ? open : []
  return [
    {name: VIEW, objectId: null},
    ...open.map(({id}) => ({name: REQUEST, objectId: id})),
    ...purchases.map(({id}) => ({name: PURCHASE, objectId: id})),
  ]
}

function rootsFor({data}: Platform, user: Person) {
  const {stores, stocks, parts, providers, transactions} = data.inventory
  const permissions = permissionsOf(user, stores)
  const may = (name: string, storeId: number | null = null) =>
    permissions.some(permission => permission.name === name && permission.objectId === storeId)
  const mustView = () => may(VIEW) || refuse(403, 'You may not look at the inventory.')

  function workOrderOf(id: number) {
    const workOrder = data.workOrders.get(id)
    if (!workOrder || visibilityTo(user, workOrder) !== 'full') refuse(404, 'There is no such work order.')
    return workOrder
  }
  function partOf(id: number) {
    return parts.find(part => part.id === id) ?? refuse(404, 'There is no such part.')
  }
  function record(
    fields: Pick<Transaction, 'from' | 'to' | 'toId' | 'transactionType'>,
    items: InputTransactionItem[],
    memo = '',
  ) {
    const transaction: Transaction = {
      ...fields,
      id: data.newId('transaction'),
      transactionStatus: 'SUBMITTED',
      memo: memo || null,
      customId: null,
      createdBy: `${user.first_name} ${user.last_name}`,
      dateCompleted: null,
      items: items.map(({partId, quantity, costPerItem = 0}) => ({
        id: data.newId('transaction item'),
        part: partOf(partId),
        quantity,
        cost: costPerItem,
      })),
    }
    transactions.push(transaction)
    return toAnswer(transaction)
  }

  return {
    userAuthorizations: () => ({
      permissions: permissions.map((permission, id) => ({...permission, id, friendlyName: permission.name})),
      groups: [],
    }),

    partsOnWorkOrder({
      workOrderId,
      transactionStatuses,
    }: {
      workOrderId: number
      transactionStatuses?: string[]
    }) {
      mustView()
      workOrderOf(workOrderId)
      return transactions
        .filter(
          ({transactionType, toId, transactionStatus}) =>
            transactionType === 'STORE_TO_WORK_ORDER' &&
            toId === workOrderId &&
            among(transactionStatuses, transactionStatus),
        )
        .flatMap(({items}) => items.map(({part, quantity, cost}) => ({part, quantity, costPerItem: cost})))
    },

    storeParts(filter: Omit<StorePartInventoryVariables, 'workOrderId'>) {
      mustView()
      return stocks
        .filter(
          ({store, part, total, threshold}) =>
            store.companyId === user.company_id &&
            among(filter.storeIds, store.id) &&
            among(filter.branchIds, store.branchId) &&
            among(filter.partIds, part.id) &&
            among(filter.partNumbers, part.partNumber) &&
            among(filter.providerIds, part.provider.id) &&
            among(filter.partCategoryIds, null) && // none of these parts belongs to a category
            contains(part.partType.description, filter.partDescription) &&
            matches(part, filter.search) &&
            (!filter.aboveThreshold || total > threshold) &&
            (!filter.belowThreshold || total < threshold),
        )
        .map(stock => toStorePart(stock, stocks))
    },

    fullPartSearch({partNumbers, search}: {partNumbers?: string[]; search?: string}) {
      mustView()
      const found = parts.filter(part => among(partNumbers, part.partNumber) && matches(part, search))
      const isOwned = (part: Part) =>
        stocks.some(stock => stock.part === part && stock.store.companyId === user.company_id)
      return {companyOwned: found.filter(isOwned), masterList: found.filter(part => !isOwned(part))}
    },

    providers({providerIds, names, ...page}: Page & {providerIds?: number[]; names?: string[]}): Provider[] {
      mustView()
      const found = providers.filter(
        ({id, name}) => among(providerIds, id) && (!names || names.some(part => contains(name, part))),
      )
      return cut(found, page)
    },

    stores({
      storeIds,
      onlyParent,
      permissions: needed = [],
      ...page
    }: Page & {storeIds?: number[]; onlyParent?: boolean; permissions?: string[]}): Store[] {
      const found = [...stores.values()].filter(
        ({id, companyId, parent}) =>
          companyId === user.company_id &&
          among(storeIds, id) &&
          !(onlyParent && parent) &&
          needed.every(name => may(name, name === VIEW ? null : id)),
      )
      return cut(found, page)
    },

    createTransaction({fromId, toId, memo, transactionItems = []}: Request & {fromId: number; toId: number}) {
      if (!may(REQUEST, fromId)) refuse(403, 'You may not request parts from this store.')
      const workOrder = workOrderOf(toId)
      if (transactionItems.length === 0) refuse(400, 'A request needs at least one part.')

      const taken = transactionItems.map(({partId, quantity}) => {
        const stock = stocks.find(({store, part}) => store.id === fromId && part.id === partId)
        const laidAside = stock?.reserved[workOrder.id] ?? 0
        const most = stock ? stock.available + laidAside : 0
        const name = partOf(partId).partType.description
        if (quantity < 1) refuse(400, `How many of “${name}” do you need?`)
        if (!stock || quantity > most) refuse(409, `The store has only ${most} left of “${name}”.`)
        return {stock, quantity, laidAside}
      })
      // Parts that are reserved for this work order are used first.
      for (const {stock, quantity, laidAside} of taken) {
        stock.reserved[workOrder.id] = Math.max(0, laidAside - quantity)
        stock.available -= Math.max(0, quantity - laidAside)
      }
      const from = stores.get(fromId)!
      return record({from, to: null, toId, transactionType: 'STORE_TO_WORK_ORDER'}, transactionItems, memo)
    },

    providerToWorkOrder({
      providerId,
      storeId,
      workOrderId,
      memo,
      transactionItems = [],
    }: Request & {providerId: number; storeId: number; workOrderId: number}) {
      if (!may(PURCHASE, storeId)) refuse(403, 'You may not buy parts through this store.')
      workOrderOf(workOrderId)
      const store = stores.get(storeId)!
      const provider =
        providers.find(({id}) => id === providerId) ?? refuse(404, 'There is no such provider.')
      return {
        purchaseOrder: record(
          {from: provider, to: store, toId: storeId, transactionType: 'PROVIDER_TO_STORE'},
          transactionItems,
          memo,
        ),
        workOrder: record(
          {from: store, to: null, toId: workOrderId, transactionType: 'STORE_TO_WORK_ORDER'},
          transactionItems,
          memo,
        ),
      }
    },
  }
}

/** The GraphQL service for parts and stores. Users with `read_only` have no rights in it. */
export const inventory: GraphqlService = {
  path: '/inventory/graphql',
  schema: inventorySchema,
  roots: (platform, user) => ({query: rootsFor(platform, user)}),
}
