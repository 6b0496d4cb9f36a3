import type {BranchRecord} from '@/api-types/people'

import type {EntityTables} from './entities'
import {slice} from './slice'
import {mergeRows, type Table} from './tables'

const {on, reducer} = slice({
  branches: {} as Table<BranchRecord>,
  selectedBranchId: null as number | null,
})
export const branches = reducer

export const SET_BRANCHES = 'BRANCHES / SET BRANCHES'
export const setBranches = on(
  SET_BRANCHES,
  (data?: EntityTables) => ({data}),
  (state, {data}) => ({branches: mergeRows(state.branches, data?.branches)}),
)

export const SET_SELECTED_BRANCH = 'BRANCHES / SET SELECTED BRANCH'
export const setSelectedBranchId = on(SET_SELECTED_BRANCH, (selectedBranchId: number | null) => ({
  selectedBranchId,
}))
