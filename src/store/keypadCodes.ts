import type {KeypadCodeAssignment} from '@/api-types/assets'

import {began, ended, nothingRuns} from './requestStatus'
import {slice, none} from './slice'
import {replaceRows, type Table} from './tables'

export {REQUEST_STATUSES} from './requestStatus'

/** What the status of an assignment means to the user. A status that is missing here means neither. */
export const KEYPAD_CODE_STATUS_IDS = {installed: [2], pending: [1, 3, 6]}
/** The code is being removed, but the keypad doesn't know yet: the code still opens the machine. */
export const PENDING_DELETION = 3

export const initialState = {
  byAssetId: {} as Table<KeypadCodeAssignment[]>,
  byRentalId: {} as Table<KeypadCodeAssignment[]>,
  ...nothingRuns,
}

const {on, reducer} = slice(initialState)
export const keypadCodes = reducer

type Owner = {assetId?: number; rentalId?: number}

export const KEYPAD_CODES_FETCH_START = 'KEYPAD CODES / FETCH START'
export const keypadCodesFetchStart = on(KEYPAD_CODES_FETCH_START, none, began)

export const KEYPAD_CODES_FETCH_SUCCESS = 'KEYPAD CODES / FETCH SUCCESS'
export const keypadCodesFetchSuccess = on(
  KEYPAD_CODES_FETCH_SUCCESS,
  ({assetId, rentalId}: Owner, keypadCodes: KeypadCodeAssignment[]) => ({assetId, rentalId, keypadCodes}),
  (state, {assetId, rentalId, keypadCodes}) =>
    ended(
      state,
      rentalId
        ? {byRentalId: replaceRows(state.byRentalId, {[rentalId]: keypadCodes})}
        : {byAssetId: replaceRows(state.byAssetId, {[`${assetId}`]: keypadCodes})},
    ),
)

export const KEYPAD_CODES_FETCH_ERROR = 'KEYPAD CODES / FETCH ERROR'
export const keypadCodesFetchError = on(KEYPAD_CODES_FETCH_ERROR, none, state => ended(state))
