import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'

import {fetchTags} from '@/api/thunks/workOrders'
import type {CompanyTag} from '@/api-types/workOrders'
import {CheckRow} from '@/components/modals/CheckRow'
import {SearchedList} from '@/components/modals/SearchedList'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {filterTagsBySearch, sortBySelectedTags} from './tagRules'

type Props = {currentIds: number[]; onPressTag: (tag: CompanyTag) => void}

/** Lists all tags in the store, also those of loaded work orders. Each time it opens, it loads the company's tags. */
export function TagList({currentIds, onPressTag}: Props) {
  const [search, setSearch] = useState('')
  const tags = useAppSelector(({workOrders}) => workOrders.tags)
  const dispatch = useAppDispatch()
  const {isFetching, isError, refetch} = useQuery({
    queryKey: ['company-tags'],
    queryFn: () => dispatch(fetchTags()),
    gcTime: 0,
    retry: false,
  })
  // Chosen tags come first, but only those chosen at the start. If a press moved a row, the next
  // press could hit another tag.
  const [idsBefore] = useState(currentIds)

  return (
    <SearchedList
      placeholder="Search for a tag"
      search={search}
      setSearch={setSearch}
      entries={sortBySelectedTags(filterTagsBySearch(Object.values(tags), search), idsBefore)}
      keyOf={({id}) => id}
      renderEntry={tag => (
        <CheckRow
          label={tag.name}
          isChecked={currentIds.includes(tag.id)}
          onPress={() => onPressTag(tag)}
          testID={`tag-row-${tag.id}`}
        />
      )}
      emptyText={isFetching ? 'Loading Tags...' : 'No Tags Found'}
      failure={isError ? {text: 'The tags could not be loaded.', onPress: () => void refetch()} : undefined}
    />
  )
}
