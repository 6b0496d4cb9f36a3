import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {BranchRecord} from '@/api-types/people'

import {getJson} from './request'
import {type QueryOptions, sortByName, useQueryFor, useUser, withFields} from './useQueryFor'

type BranchView = keyof typeof XFieldsMasks.branches

async function fetchActiveBranches(url: string, view: BranchView, queryParams?: object) {
  const opts = withFields(XFieldsMasks.branches[view])
  const branches = await getJson<BranchRecord[]>({url, queryParams, opts})
  return sortByName(branches).filter(({active, name}) => active && name)
}

/** Loads the active branches of the user's company, sorted by name. */
export function useCompanyBranches(view: BranchView = 'list', options?: QueryOptions<BranchRecord[]>) {
  const {company_id} = useUser()
  return useQueryFor(
    company_id,
    ['company-branches', company_id, view],
    id => fetchActiveBranches(`/companies/${id}/branches`, view),
    options,
  )
}

/** Loads the active branches of all companies that match the search, as in `{is_third_party_msp: true}`. */
export function useFetchAllBranches(
  view: BranchView = 'list',
  search: object = {},
  options?: QueryOptions<BranchRecord[]>,
) {
  const {company_id} = useUser()
  return useQueryFor(
    company_id,
    ['branches', view, {...search}],
    id => fetchActiveBranches('/branches', view, {...search, active: true, company_id: id}),
    options,
  )
}
