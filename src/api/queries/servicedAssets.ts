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

/** Searches the assets that the company services as the user types; the first page is all there is. */
export function useServicedAssets(branchId: Id | null | undefined, companyId: Id | null | undefined) {
  const [searchTerm, setSearchTerm] = useState('')
  const search = useDebouncedValue(searchTerm, SEARCHES_AFTER_MS)
  const query = useQueryFor(
    companyId,
    [SERVICED_ASSETS_SEARCH, search, branchId, companyId],
    id => fetchServicedAssetsData(id, {branch_id: branchId || undefined, page: 1, search, size: PAGE_SIZE}),
    {enabled: search !== ''},
  )
  /** Also when nothing was found before: it may have been added since. */
  const isSearching = query.isFetching || search !== searchTerm
  return {...query, isSearching, searchTerm, setSearchTerm}
}
