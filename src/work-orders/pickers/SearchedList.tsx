import type {ReactElement} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'

import {Search} from '@/app/components/modals/Search'
import {colors} from '@/ui-kit/colors'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {normalizeText} from '@/ui-kit/normalizeText'

import {FailedNotice} from './FailedNotice'

type Props<Entry> = {
  placeholder: string
  search: string
  setSearch: (text: string) => void
  entries: Entry[]
  keyOf: (entry: Entry) => number | string
  renderEntry: (entry: Entry) => ReactElement
  emptyText?: string
  isLoading?: boolean
  /** Set when the entries could not be loaded. */
  failure?: {text: string; tryAgain: () => void}
  testID?: string
}

/** What a picker holds: a search box over the entries that it finds. */
export function SearchedList<Entry>({
  placeholder,
  search,
  setSearch,
  entries,
  keyOf,
  renderEntry,
  emptyText,
  isLoading,
  failure,
  testID,
}: Props<Entry>) {
  return (
    <>
      <Search
        placeholder={placeholder}
        value={search}
        onChangeText={setSearch}
        testID={testID && `${testID}-search`}
      />
      {/* The spinner leaves the search box free: whoever waits can type on, or leave. */}
      <View style={styles.fill}>
        <FlatList
          data={entries}
          keyExtractor={entry => String(keyOf(entry) ?? '')}
          renderItem={({item}) => renderEntry(item)}
          ListEmptyComponent={
            failure ? (
              <FailedNotice {...failure} />
            ) : emptyText ? (
              <Text style={styles.empty}>{emptyText}</Text>
            ) : null
          }
          initialNumToRender={10}
          keyboardShouldPersistTaps="handled"
          testID={testID && `${testID}-flat-list`}
        />
        <LoadingIndicator isVisible={isLoading} />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  empty: {
    marginTop: 15,
    marginHorizontal: 16,
    color: colors.cvGray700,
    fontSize: normalizeText(18),
    textAlign: 'center',
  },
})
