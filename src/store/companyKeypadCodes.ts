import type {CompanyKeypadCode} from '@/api-types/assets'

import {began, ended, nothingRuns} from './requestStatus'
import {slice, none} from './slice'
import {tableBy, type Table} from './tables'

export {REQUEST_STATUSES as STATUSES} from './requestStatus'

export const initialState = {byKeypadCodeId: {} as Table<CompanyKeypadCode>, ...nothingRuns}

const {on, reducer} = slice(initialState)
export const companyKeypadCodes = reducer

export const COMPANY_KEYPAD_CODES_FETCH_START = 'COMPANY KEYPAD CODES / FETCH START'
export const companyKeypadCodesFetchStart = on(COMPANY_KEYPAD_CODES_FETCH_START, none, began)

export const COMPANY_KEYPAD_CODES_FETCH_SUCCESS = 'COMPANY KEYPAD CODES / FETCH SUCCESS'
export const companyKeypadCodesFetchSuccess = on(
  COMPANY_KEYPAD_CODES_FETCH_SUCCESS,
  (keypadCodes: CompanyKeypadCode[]) => ({keypadCodes}),
  (state, {keypadCodes}) => ended(state, {byKeypadCodeId: tableBy('keypad_code_id', keypadCodes)}),
)

export const COMPANY_KEYPAD_CODES_FETCH_ERROR = 'COMPANY KEYPAD CODES / FETCH ERROR'
export const companyKeypadCodesFetchError = on(COMPANY_KEYPAD_CODES_FETCH_ERROR, none, state => ended(state))
