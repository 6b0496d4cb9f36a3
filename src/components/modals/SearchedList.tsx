import type {ComponentProps, ReactElement} from 'react'
import {FlatList, type KeyboardTypeOptions, StyleSheet, View} from 'react-native'

import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {ROWS_NEARBY} from '@/ui-kit/rowsNearby'

import {ListSpinner} from './ListSpinner'
import {PickerNotice} from './PickerNotice'
import {PickerTryAgain} from './PickerTryAgain'
import {Search} from './Search'

type Props<Entry> = {
  placeholder: string
  search: string
  setSearch: (text: string) => void
  autoFocus?: boolean
  keyboardType?: KeyboardTypeOptions
  /** Stands to the right of the search box. */
  besideSearch?: ReactElement | false
  entries: Entry[]
  keyOf: (entry: Entry) => number | string
  renderEntry: (entry: Entry) => ReactElement
  emptyText?: string
  isLoading?: boolean
  /** Stands for the first entries while they are loaded. */
  skeleton?: ReactElement | false
  /** Stands below the entries. */
  footer?: ReactElement | false
  /** Asks for more entries, shortly before the user has seen all that there are. */
  onEndReached?: () => void
  /** Set when the entries could not be loaded. Those of before may still be there. */
  failure?: ComponentProps<typeof PickerTryAgain>
  searchTestID?: string
  listTestID?: string
}

/** What a picker holds: a search box over the entries that it finds. */
export function SearchedList<Entry>({
  placeholder,
  search,
  setSearch,
  autoFocus,
  keyboardType,
  besideSearch,
  entries,
  keyOf,
  renderEntry,
  emptyText,
  isLoading,
  skeleton,
  footer,
  onEndReached,
  failure,
  searchTestID,
  listTestID,
}: Props<Entry>) {
  return (
    <>
      <View style={styles.searchRow}>
        <Search
          placeholder={placeholder}
          value={search}
          onChangeText={setSearch}
          autoFocus={autoFocus}
          keyboardType={keyboardType}
          containerStyles={styles.fill}
          testID={searchTestID}
        />
        {besideSearch}
      </View>
      <View style={styles.fill}>
        <FlatList
          key={search} // What is found begins at the top, and draws a screenful rather than all that was scrolled past.
          data={entries}
          keyExtractor={entry => String(keyOf(entry) ?? '')}
          renderItem={({item}) => renderEntry(item)}
          ListHeaderComponent={failure && <PickerTryAgain {...failure} />}
          ListEmptyComponent={skeleton || (emptyText && !failure ? <PickerNotice text={emptyText} /> : null)}
          ListFooterComponent={footer || null}
          onEndReached={onEndReached}
          onEndReachedThreshold={0.8}
          initialNumToRender={10}
          {...scrollWhileTyping}
          {...ROWS_NEARBY}
          testID={listTestID}
        />
        {isLoading && <ListSpinner />}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  searchRow: {flexDirection: 'row', alignItems: 'center'},
})
