import {useState} from 'react'

import type {Id} from '@/api/request/resource'
import type {AssetRecord} from '@/api-types/assets'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

import {getJson} from './request'
import {useQueryFor} from './useQueryFor'

export const SERVICED_ASSETS_SEARCH = 'serviced-assets-search'
export const PAGE_SIZE = 50

const SEARCHES_AFTER_MS = 600

export const fetchServicedAssetsData = (companyId: Id, queryParams: object) =>
  getJson<AssetRecord[]>({url: `/companies/${companyId}/serviced-assets`, queryParams})

/** Searches the assets that the company services, while the user types. Loads only the first page. */
export function useServicedAssets(branchId: Id | null | undefined, companyId: Id | null | undefined) {
  const [searchTerm, setSearchTerm] = useState('')
  const search = useDebouncedValue(searchTerm, SEARCHES_AFTER_MS)
  const query = useQueryFor(
    companyId,
    [SERVICED_ASSETS_SEARCH, search, branchId, companyId],
    id => fetchServicedAssetsData(id, {branch_id: branchId || undefined, page: 1, search, size: PAGE_SIZE}),
    {enabled: search !== ''},
  )
  /** Also true while an earlier search that found nothing is repeated: the asset may have been added since then. */
  const isSearching = query.isFetching || search !== searchTerm
  return {...query, isSearching, searchTerm, setSearchTerm}
}
