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
  /** Shown to the right of the search box. */
  besideSearch?: ReactElement | false
  entries: Entry[]
  keyOf: (entry: Entry) => number | string
  renderEntry: (entry: Entry) => ReactElement
  emptyText?: string
  isLoading?: boolean
  /** Shown instead of the first entries while they load. */
  skeleton?: ReactElement | false
  /** Shown below the entries. */
  footer?: ReactElement | false
  /** Called shortly before the user reaches the last entry, to load more. */
  onEndReached?: () => void
  /** Set if the entries could not be loaded. Entries from an earlier load may still be shown. */
  failure?: ComponentProps<typeof PickerTryAgain>
  searchTestID?: string
  listTestID?: string
}

/** The content of a picker: a search box above the entries that it finds. */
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
          key={search} // Each new search begins at the top, and draws only the first entries.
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
