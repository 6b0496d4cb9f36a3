import type {BranchRecord} from '@/api-types/people'
import {logError} from '@/platform/logError'
import {setBranches} from '@/store/branches'
import type {AppThunk} from '@/store/thunks'

import {expectList} from '../request/expectRecord'
import {BranchEndpoints, BranchJobs} from '../resources/branches'
import {branchesSchema, flatten} from '../resources/schemas'
import {byKey, follow, isReported} from './follow'

const toStore = (branches: BranchRecord[]) => setBranches(flatten(branches, branchesSchema).entities)

/** Loads the active branches of the user's company in the background. Shows no failure, because no list needs them. */
export const fetchBranches = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const companyId = getState().auth.user.company?.company_id ?? ''
  try {
    dispatch(toStore(await expectList<BranchRecord>(BranchEndpoints.fetchCompanyBranches(companyId, true))))
  } catch (error) {
    logError('fetchBranches', {error})
  }
}

/** Loads the branches that offer their services to everybody. Resolves after a failure too. */
export const fetchRSPBranches =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    follow(dispatch, BranchJobs.fetchAll({is_public_rsp: true}), {
      log: {label: 'fetchAll()'},
      busy: isBusyShown ? byKey('fetchRSPBranches') : undefined,
      success: 'branches',
      onSuccess: ({branches}) => dispatch(toStore(branches)),
    }).catch(isReported)
