import type {UseQueryResult} from '@tanstack/react-query'
import {type ComponentProps, useState} from 'react'

import {CheckRow} from '@/components/modals/CheckRow'
import {SearchedList} from '@/components/modals/SearchedList'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'

type Props<Option> = Pick<ComponentProps<typeof SearchedList>, 'keyboardType'> & {
  query: Pick<UseQueryResult<Option[]>, 'data' | 'isFetching' | 'isError' | 'refetch'>
  keyOf: (option: Option) => number
  labelOf: (option: Option) => string | null
  chosenKeys: (number | undefined)[]
  onPress: (option: Option) => void
  /** Whether the user can choose several options. */
  isMultiple?: boolean
  /** What the options are, in the plural, for texts: "trackers". */
  name: string
  /** The search text, if the server does the search. Without it, the list filters the options itself. */
  searching?: {search: string; setSearch: (search: string) => void}
}

const includesText = (text: string | null, search: string) =>
  (text ?? '').toLowerCase().includes(search.trim().toLowerCase())

const drawMark = (isChosen: boolean) =>
  isChosen ? <Icon name="check" type="light" size={20} color={colors.primary} /> : null

/** The list of options in a picker of the asset form. */
export function OptionList<Option>({
  query: {data = [], isFetching, isError, refetch},
  keyOf,
  labelOf,
  chosenKeys,
  onPress,
  isMultiple = false,
  name,
  searching,
  keyboardType,
}: Props<Option>) {
  const [ownSearch, setOwnSearch] = useState('')
  const {search, setSearch} = searching ?? {search: ownSearch, setSearch: setOwnSearch}
  // Options that were chosen when the list opened come first. They stay there even if the user changes the choice.
  const [keysBefore] = useState(chosenKeys)
  const rankOf = (option: Option) => (keysBefore.includes(keyOf(option)) ? 0 : 1)
  const found = searching
    ? data
    : data
        .filter(option => includesText(labelOf(option), search))
        .sort((one, other) => rankOf(one) - rankOf(other))
  const reason = search ? 'Nothing matches this search.' : `There are no ${name}.`
  return (
    <SearchedList
      placeholder="Search"
      search={search}
      setSearch={setSearch}
      autoFocus={Boolean(searching)}
      keyboardType={keyboardType}
      entries={found}
      keyOf={keyOf}
      renderEntry={option => (
        <CheckRow
          label={labelOf(option) ?? ''}
          isChecked={chosenKeys.includes(keyOf(option))}
          isRadio={!isMultiple}
          mark={isMultiple ? undefined : drawMark(chosenKeys.includes(keyOf(option)))}
          onPress={() => onPress(option)}
        />
      )}
      emptyText={isFetching ? undefined : searching && !search ? `Search the ${name}.` : reason}
      isLoading={isFetching}
      failure={
        isError ? {text: `The ${name} could not be loaded.`, onPress: () => void refetch()} : undefined
      }
    />
  )
}
