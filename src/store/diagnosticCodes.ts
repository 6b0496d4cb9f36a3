import type {DiagnosticCodeRecord} from '@/api-types/assets'

import {slice, none} from './slice'

const {on, reducer} = slice({isFetching: false, codes: [] as DiagnosticCodeRecord[], hasError: false})
export const diagnosticCodes = reducer

export const DIAGNOSTICS_DATA = 'DIAGNOSTICS / DATA'
/** Adds the next page of codes of the asset that is on the screen. */
export const updateDiagnosticCodes = on(
  DIAGNOSTICS_DATA,
  (data: DiagnosticCodeRecord[]) => ({data}),
  ({codes}, {data}) => ({codes: [...codes, ...data]}),
)

export const DIAGNOSTICS_DATA_CLEAR = 'DIAGNOSTICS / DATA CLEAR'
export const clearDiagnosticCodes = on(DIAGNOSTICS_DATA_CLEAR, none, () => ({codes: []}))

export const DIAGNOSTICS_ARE_LOADING = 'DIAGNOSTICS / ARE LOADING'
export const updateDiagnosticCodesFetching = on(DIAGNOSTICS_ARE_LOADING, (isFetching: boolean) => ({
  isFetching,
}))

export const DIAGNOSTICS_HAS_ERROR = 'DIAGNOSTICS / HAS ERROR'
export const updateDiagnosticsHasError = on(DIAGNOSTICS_HAS_ERROR, ({status}: {status?: number}) => ({
  hasError: status !== 200,
}))
