import {dedupeArray} from './assets'
import type {EntityTables, Flattened} from './entities'
import {slice} from './slice'
import {newest, replaceRows} from './tables'

const {on, reducer} = slice({
  rentals: {} as NonNullable<EntityTables['rentals']>,
  /** Every rental loaded so far, in the order in which they first came. */
  rentalIds: [] as number[],
  orders: {} as NonNullable<EntityTables['orders']>,
})
export const rentals = reducer

export const SET_RENTALS = 'RENTALS / SET RENTALS'
export const setRentals = on(
  SET_RENTALS,
  (data: Flattened<number[]>) => ({data}),
  (state, {data: {entities, result}}) => ({
    rentals: replaceRows(state.rentals, entities.rentals),
    rentalIds: newest(state.rentalIds, dedupeArray([...state.rentalIds, ...result.filter(Boolean)])),
    orders: replaceRows(state.orders, entities.orders),
  }),
)
