import type {Id} from '@/api/request/resource'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {DotNumber, TrackerRecord} from '@/api-types/assets'
import type {CompanyRentalPreferences, ServiceDocumentation} from '@/api-types/people'
import type {Rental} from '@/api-types/rentals'

import {getJson, request} from './request'
import {type QueryOptions, useQueryFor, useUser, withFields} from './useQueryFor'

export const COMPANY_PREFERENCES = 'company-preferences'
export const COMPANY_TRACKERS = 'company-trackers'
export const QUERY_KEY_DOT_NUMBERS = 'dot-numbers'
export const COMPANY_SERVICE_DOCUMENTATION = 'company-service-documentation'

export const fetchCompanyPreferences = (companyId: Id) =>
  getJson<CompanyRentalPreferences>({url: `/companies/${companyId}/company-preferences`})

export const useCompanyPreferences = (companyId?: Id | null) =>
  useQueryFor(companyId, [COMPANY_PREFERENCES], fetchCompanyPreferences)

export async function fetchCompanyTrackers(companyId: Id, queryParams?: object, signal?: AbortSignal) {
  const answer = await getJson<TrackerRecord | TrackerRecord[]>({
    url: `/companies/${companyId}/trackers`,
    queryParams,
    opts: {headers: {'Content-Type': 'text/plain'}, signal},
  })
  return Array.isArray(answer) ? answer : [answer]
}

export function useCompanyTrackers(search?: object, options?: QueryOptions<TrackerRecord[]>) {
  const {company_id} = useUser()
  return useQueryFor(
    company_id,
    [COMPANY_TRACKERS, company_id, search],
    id => fetchCompanyTrackers(id, search),
    options,
  )
}

/** Loads the trackers that are on no machine yet. They aren't cached, because somebody may just have used one. */
export const useUnassignedTrackers = () => useCompanyTrackers({type: 'unassigned'}, {gcTime: 0})

export const fetchCompanyDotNumbers = (companyId: Id) =>
  getJson<DotNumber[]>({url: `/companies/${companyId}/dot-numbers`})

export const useCompanyDotNumbers = (companyId?: Id | null) =>
  useQueryFor(companyId, [QUERY_KEY_DOT_NUMBERS, companyId], fetchCompanyDotNumbers)

type RentalSearch = {
  rental_status_id?: Id | Id[]
  rental_status?: string
  location_id?: Id
  end_date_after?: string
}
type RentalQuery = {query?: RentalSearch; requestType?: keyof typeof XFieldsMasks.rentals}

export function useCompanyRentals(
  {query = {}, requestType = 'details'}: RentalQuery,
  options?: QueryOptions<Rental[]>,
) {
  const {company_id} = useUser()
  const {rental_status_id, rental_status, location_id, end_date_after} = query
  return useQueryFor(
    company_id,
    [
      'company-rentals',
      company_id,
      rental_status_id,
      rental_status,
      location_id,
      end_date_after,
      requestType,
    ],
    id =>
      getJson({
        url: `/companies/${id}/rentals`,
        queryParams: query,
        opts: withFields(XFieldsMasks.rentals[requestType]),
      }),
    options,
  )
}

/** Resolves with the text. Some servers send only the text, others a record that contains it. */
export async function fetchCompanyServiceDocumentation(companyId: Id) {
  const url = `/work-orders/companies/${companyId}/service-documentation`
  const answer = await request.get<ServiceDocumentation | string>({url})
  return typeof answer === 'string' ? answer : (answer.documentation_markdown ?? '')
}

/** Loads the company's instructions for its mechanics, as Markdown. */
export const useCompanyServiceDocumentation = (companyId?: Id | null) =>
  useQueryFor(companyId, [COMPANY_SERVICE_DOCUMENTATION], fetchCompanyServiceDocumentation)
