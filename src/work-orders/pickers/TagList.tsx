import {useState} from 'react'

import type {CompanyTag} from '@/api-types/workOrders'
import {useAppSelector} from '@/store/hooks'

import {CheckRow} from './CheckRow'
import {SearchedList} from './SearchedList'
import {filterTagsBySearch, sortBySelectedTags} from './tagRules'

type Props = {currentTags: CompanyTag[]; onPressTag: (tag: CompanyTag) => void}

/** Every tag that the app knows, those of the loaded work orders included. */
export function TagList({currentTags, onPressTag}: Props) {
  const [search, setSearch] = useState('')
  const tags = useAppSelector(({workOrders}) => workOrders.tags)
  const isLoading = useAppSelector(({loading}) => 'fetchTags' in loading.fetchesInProgress)
  const currentIds = currentTags.map(({id}) => id)

  return (
    <SearchedList
      placeholder="Search for a tag"
      search={search}
      setSearch={setSearch}
      entries={sortBySelectedTags(filterTagsBySearch(Object.values(tags), search), currentIds)}
      keyOf={({id}) => id}
      renderEntry={tag => (
        <CheckRow
          label={tag.name}
          isChecked={currentIds.includes(tag.id)}
          onPress={() => onPressTag(tag)}
          testID={`tag-row-${tag.id}`}
        />
      )}
      emptyText={isLoading ? 'Loading Tags...' : 'No Tags Found'}
    />
  )
}
