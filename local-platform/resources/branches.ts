import {found, type Routes} from '../routes'

const isTrue = (value: string | null) => value?.toLowerCase() === 'true'

export const branchRoutes: Routes = {
  'GET /companies/:companyId/branches': ({data, params, query}) =>
    [...data.branches.values()].filter(
      ({company_id, active}) =>
        company_id === Number(params.companyId) &&
        (!query.has('active') || active === isTrue(query.get('active'))),
    ),

  // Outside providers and public branches belong to other companies than the one that asks.
  'GET /branches': ({data, query}) =>
    [...data.branches.values()].filter(
      branch =>
        (!query.has('active') || branch.active === isTrue(query.get('active'))) &&
        (!isTrue(query.get('is_third_party_msp')) || branch.is_public_msp) &&
        (!isTrue(query.get('is_public_rsp')) || branch.is_public_rsp),
    ),

  'GET /branches/:branchId': ({data, params}) => found(data.branches.get(Number(params.branchId)), 'Branch'),
}
