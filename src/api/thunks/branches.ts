import type {BranchRecord} from '@/api-types/people'
import {setBranches} from '@/store/branches'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {BranchJobs} from '../branches'
import {branchesSchema, flatten} from '../schemas'
import {byKey, follow, isReported} from './follow'

const toStore = (branches: BranchRecord[]) => setBranches(flatten(branches, branchesSchema).entities)

/** The active branches of the user's company. */
export const fetchBranches =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  (dispatch, getState) =>
    follow(dispatch, BranchJobs.fetchCompanyBranches(getState().auth.user.company?.company_id ?? '', true), {
      log: {label: 'fetchBranches()'},
      busy: isBusyShown ? byKey('fetchBranches') : undefined,
      success: 'fetchCompanyBranches',
      onSuccess: ({branches}) => dispatch(toStore(branches)),
      failureToast: isBusyShown
        ? displayToast('There was an error fetching company branches.', 'error')
        : undefined,
    }).catch(isReported)

/** Branches that offer their services to everybody. */
export const fetchRSPBranches =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    follow(dispatch, BranchJobs.fetchAll({is_public_rsp: true}), {
      log: {label: 'fetchAll()'},
      busy: isBusyShown ? byKey('fetchRSPBranches') : undefined,
      success: 'branches',
      onSuccess: ({branches}) => dispatch(toStore(branches)),
    }).catch(isReported)
