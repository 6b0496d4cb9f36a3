import type {BranchRecord} from '@/api-types/people'
import {logError} from '@/platform/logError'
import {setBranches} from '@/store/branches'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {expectList} from '../request/send'
import {BranchEndpoints, BranchJobs} from '../resources/branches'
import {branchesSchema, flatten} from '../resources/schemas'
import {setLoadingByKey, runRequest, ignoreFailure} from './runRequest'

const toStore = (branches: BranchRecord[]) => setBranches(flatten(branches, branchesSchema).entities)

/**
 * Loads the active branches of the user's company. Resolves after a failure too. Without an answer, a toast says so.
 * Other failures are only logged, because no list needs the branches.
 */
export const fetchBranches =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const showBusy = setLoadingByKey('fetchBranches', !isBusyShown)
    dispatch(showBusy(true))
    const answer = BranchEndpoints.fetchCompanyBranches(getState().auth.user.company?.company_id ?? '', true)
    answer.catch(() => dispatch(displayToast('There was an error fetching company branches.', 'error')))
    try {
      dispatch(toStore(await expectList<BranchRecord>(answer)))
    } catch (error) {
      logError('fetchBranches', {error})
    }
    dispatch(showBusy(false))
  }

/** Loads the branches that offer their services to everybody. Resolves after a failure too. */
export const fetchRSPBranches =
  (isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, BranchJobs.fetchAll({is_public_rsp: true}), {
      log: {label: 'fetchAll()'},
      busy: isBusyShown ? setLoadingByKey('fetchRSPBranches') : undefined,
      success: 'branches',
      onSuccess: ({branches}) => dispatch(toStore(branches)),
    }).catch(ignoreFailure)
