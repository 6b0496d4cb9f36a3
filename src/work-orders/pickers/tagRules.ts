import type {CompanyTag} from '@/api-types/workOrders'
import {compareCharacterCodes, selectedFirst} from '@/components/modals/selectedFirst'

export const filterTagsBySearch = (tags: CompanyTag[] = [], search = '') =>
  search ? tags.filter(({name}) => name?.toLowerCase().includes(search.toLowerCase())) : tags

export const sortBySelectedTags = (tags: CompanyTag[], selectedIds: number[]) =>
  selectedFirst(
    tags,
    ({id}) => selectedIds.includes(id),
    (a, b) => compareCharacterCodes(a.name, b.name),
  )
