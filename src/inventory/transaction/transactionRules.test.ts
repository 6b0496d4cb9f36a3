import type {StorePart} from '../service/records'
import {findStores, formatStores, keyOfStore} from './formatStores'
import {hasArrived} from './requestOnce'
import {hasParts, type NewTransactionItem, toRequest} from './transactionRules'

const part = {id: 7}
const stored = (availableQuantity: number, reservedQuantity: number, currentQuantity: number) =>
  ({id: 70, part, cost: 12.5, availableQuantity, reservedQuantity, currentQuantity}) as StorePart &
    NewTransactionItem
const bought = (cost: number | undefined, currentQuantity = 1) => ({id: 8, cost, currentQuantity})

it.each([
  ['nothing', [], false],
  ['all that is free and laid aside', [stored(3, 2, 5)], true],
  ['more than there is', [stored(3, 2, 5), stored(3, 2, 6)], false],
  ['what is out of stock', [stored(0, 0, 1)], false],
  ['a gift', [bought(0)], true],
  ['a purchase without a price', [bought(undefined)], false],
  ['a purchase of what can’t be read', [bought(NaN)], false],
])('can %s be submitted?', (_, items, isReady) => {
  expect(hasParts(items)).toBe(isReady)
})

it.each([
  ['', undefined],
  ['   ', ''],
  [' Bay 4 ', 'Bay 4'],
])('sends the memo "%s" as %j, and the part instead of its place in the store', (memo, sent) => {
  expect(toRequest({memo, transactionItems: [stored(3, 0, 2)]}, 5)).toMatchObject({
    memo: sent,
    transactionItems: [{partId: 7, quantity: 2, costPerItem: 12.5}],
  })
})

const on = (id: number, quantity: number) => ({part: {id}, quantity, costPerItem: 1})

it.each([
  ['nothing new', [on(7, 2)], false],
  ['one of two parts', [on(7, 4)], false],
  ['both, one of them beside the old ones', [on(7, 2), on(7, 2), on(8, 1)], true],
  ['both, put together with the old ones', [on(8, 1), on(7, 4)], true],
  ['less than was asked for', [on(7, 3), on(8, 1)], false],
])('has a request arrived when the work order has %s?', (_, now, isThere) => {
  const transactionItems = [
    {partId: 7, quantity: 2},
    {partId: 8, quantity: 1},
  ]
  expect(hasArrived({workOrderId: 5, transactionItems}, [on(7, 2)], now)).toBe(isThere)
})

const store = (id: number, name: string, parent?: {id: number; name: string}) => ({
  __typename: 'NamedStore' as const,
  id,
  name,
  parent: parent && {...parent, __typename: 'Branch' as const},
})

it('lists stores under those that they belong to, also where these are not the user’s', () => {
  const [a, e] = [
    {id: 1, name: 'A'},
    {id: 5, name: 'E'},
  ]
  const stores = formatStores([
    store(2, 'Shed', a),
    store(3, 'C'),
    store(4, 'Truck 2', e),
    store(6, 'Truck 1', e),
  ])
  expect(stores.map(({name, disabled = false}) => [name, disabled])).toEqual([
    ['A', true],
    ['Shed', false],
    ['C', false],
    ['E', true],
    ['Truck 1', false],
    ['Truck 2', false],
  ])
  const find = (search: string) => findStores(stores, search).map(({name}) => name)
  expect(find('e')).toEqual(['Shed', 'E', 'Truck 1', 'Truck 2'])
  expect(find('truck 2')).toEqual(['Truck 2'])
})

it('tells apart the two rows of a store that has a parent, and is one', () => {
  const shed = {id: 2, name: 'Shed'}
  const stores = formatStores([store(2, 'Shed', {id: 1, name: 'A'}), store(3, 'Bin', shed)])
  expect(stores.map(({name}) => name)).toEqual(['A', 'Shed', 'Shed', 'Bin'])
  expect(new Set(stores.map(keyOfStore)).size).toBe(4)
})
