import {useState} from 'react'

import {Search} from '@/components/modals/Search'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

const SETTLES_AFTER_MS = 500

/** The search field. It calls `handleSearch` when the user stops typing, and at once when the field is empty. */
export function KnowledgeBaseSearch({handleSearch}: {handleSearch: (searchText: string) => void}) {
  const [text, setText] = useState('')
  useDebouncedValue(text, SETTLES_AFTER_MS, handleSearch)
  return (
    <Search
      placeholder="Search..."
      value={text}
      onChangeText={next => {
        setText(next)
        if (!next) handleSearch('')
      }}
    />
  )
}
