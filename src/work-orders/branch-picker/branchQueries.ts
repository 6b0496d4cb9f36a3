import {useQuery} from '@tanstack/react-query'

import type {BranchRecord} from '@/api-types/people'
import {fetchAndValidate, getHeaders} from '@/api/fetchAndValidate'
import {qs} from '@/api/Kernel'
import {XFieldsMasks} from '@/api/XFieldsMasks'
import {useAppSelector} from '@/store/hooks'

import {sortBranchesAlphabetically} from './branchRules'

type View = keyof typeof XFieldsMasks.branches
type Options = {enabled?: boolean}

const activeByName = (branches: BranchRecord[]) =>
  sortBranchesAlphabetically(branches.filter(({active}) => active))

function useBranches(queryKey: unknown[], path: string, view: View, {enabled = true}: Options) {
  const auth = useAppSelector(state => state.auth)
  return useQuery({
    queryKey,
    queryFn: () =>
      fetchAndValidate<BranchRecord[]>(path, auth, {
        headers: {...getHeaders(auth), 'X-Fields': XFieldsMasks.branches[view]},
      }),
    select: activeByName,
    enabled: enabled && auth.user.company_id !== undefined,
  })
}

/** The active branches of the signed-in user's company. */
export function useCompanyBranches(view: View = 'list', options: Options = {}) {
  const companyId = useAppSelector(state => state.auth.user.company_id)
  return useBranches(['company-branches', companyId, view], `/companies/${companyId}/branches`, view, options)
}

/** The active branches that a search finds, those of other companies included. */
export function useFetchAllBranches(view: View = 'list', search: object = {}, options: Options = {}) {
  const company_id = useAppSelector(state => state.auth.user.company_id)
  const query = qs({...search, active: true, company_id})
  return useBranches(['branches', view, search], `/branches${query}`, view, options)
}
