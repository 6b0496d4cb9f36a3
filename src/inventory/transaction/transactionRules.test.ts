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
  ['refuses a request without parts', [], false],
  ['accepts all available and reserved parts', [stored(3, 2, 5)], true],
  ['refuses more parts than the store has', [stored(3, 2, 5), stored(3, 2, 6)], false],
  ['refuses a part that is out of stock', [stored(0, 0, 1)], false],
  ['accepts a purchase at a price of 0', [bought(0)], true],
  ['refuses a purchase without a price', [bought(undefined)], false],
  ['refuses a purchase with an unreadable price', [bought(NaN)], false],
])('%s', (_, items, isReady) => {
  expect(hasParts(items)).toBe(isReady)
})

it.each([
  ['', undefined],
  ['   ', ''],
  [' Bay 4 ', 'Bay 4'],
])('sends the memo "%s" as %j, and the part id instead of the id in the store', (memo, sent) => {
  expect(toRequest({memo, transactionItems: [stored(3, 0, 2)]}, 5)).toMatchObject({
    memo: sent,
    transactionItems: [{partId: 7, quantity: 2, costPerItem: 12.5}],
  })
})

const on = (id: number, quantity: number) => ({part: {id}, quantity, costPerItem: 1})

it.each([
  ['no new parts', [on(7, 2)], false],
  ['only one of two parts', [on(7, 4)], false],
  ['both parts, listed separately from old ones', [on(7, 2), on(7, 2), on(8, 1)], true],
  ['both parts, added to old ones', [on(8, 1), on(7, 4)], true],
  ['fewer parts than requested', [on(7, 3), on(8, 1)], false],
])('recognizes a saved request by the parts on the work order: %s', (_, now, isThere) => {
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

it("lists stores under their parent, even if the user can't select the parent", () => {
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

it('gives a store different keys where it is listed as a parent and as a child', () => {
  const shed = {id: 2, name: 'Shed'}
  const stores = formatStores([store(2, 'Shed', {id: 1, name: 'A'}), store(3, 'Bin', shed)])
  expect(stores.map(({name}) => name)).toEqual(['A', 'Shed', 'Shed', 'Bin'])
  expect(new Set(stores.map(keyOfStore)).size).toBe(4)
})
