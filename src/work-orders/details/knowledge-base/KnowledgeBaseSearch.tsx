import {useState} from 'react'

import {Search} from '@/components/modals/Search'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

const SETTLES_AFTER_MS = 500

/** The search field. It calls `handleSearch` when the user stops typing, and at once when the field is empty. */
export function KnowledgeBaseSearch({handleSearch}: {handleSearch: (searchText: string) => void}) {
  // A new object at each change: the same text counts again after the field was emptied.
  const [typed, setTyped] = useState({text: ''})
  useDebouncedValue(typed, SETTLES_AFTER_MS, ({text}) => handleSearch(text))
  return (
    <Search
      placeholder="Search..."
      value={typed.text}
      onChangeText={text => {
        setTyped({text})
        if (!text) handleSearch('')
      }}
    />
  )
}
