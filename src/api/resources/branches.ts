import type {BranchRecord as Branch} from '@/api-types/people'

import {qs} from '../request/Kernel'
import {
  elseCauseInToast,
  elseNothing,
  get,
  patch,
  post,
  optional,
  remove,
  resource,
  required,
  type Id,
  type RequestSettings,
} from '../request/resource'

const allBranches = (query?: object, settings?: RequestSettings) => ({
  url: `/branches${qs(query)}`,
  ...settings,
})

const publicBranches = (active: boolean) => ({url: '/branches', body: {active}})

/** With `active`, asks for active branches only, unless the search itself says which ones. */
function companyBranches(companyId: Id, active: boolean, {search}: RequestSettings = {}) {
  const query = active ? {active: true, ...search} : search
  return {url: `/companies/${companyId}/branches${qs(query)}`, body: {active}}
}

/**
 * The requests for branches, the locations of a company. A search can also find those of outside service companies, and
 * public ones.
 */
// prettier-ignore
export const {endpoints: BranchEndpoints, publishers: BranchJobs} = resource({
  fetchAll: get(allBranches, 200, 'branches', required<Branch[]>, elseCauseInToast),
  fetch: get('/branches/{branchId}', 200, 'branch', required<Branch>, elseCauseInToast),
  fetchRentalRates: get('/branches/{branchId}/rental-rates{q}', 200, 'rentalRates', optional<unknown>, elseCauseInToast),
  fetchCompanyBranches: get(companyBranches, 200, 'fetchCompanyBranches', required<Branch[]>, {key: 'branches'}),

  fetchBranch: get('/branches/{branchId}', 'any', 'fetchBranch', optional<Branch>, {key: 'branches', ...elseNothing}),
  fetchPublicBranches: get(publicBranches, 'any', 'fetchPublicBranches', optional<Branch[]>, {key: 'branches', ...elseNothing}),
  createCompanyBranch: post('/companies/{companyId}/branches', 'any', 'createCompanyBranch', optional<Branch>, {key: 'branch'}),
  editCompanyBranch: patch('/companies/{companyId}/branches/{branchId}'),
  deleteCompanyBranch: remove('/companies/{companyId}/branches/{branchId}'),
})
