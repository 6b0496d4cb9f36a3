import type {ReactElement} from 'react'
import {ActivityIndicator, FlatList, Platform, SectionList, StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {RefreshControl} from '@/platform/RefreshControl'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {COLUMN} from '@/ui-kit/column'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import type {Section} from './groupRows'
import {Notice} from './Notice'
import {TryAgain} from './TryAgain'
import {useOneAtATime} from './useOneAtATime'
import {useBannerOfFailure} from './useRetry'

type Props<Row> = {
  /** What the records are called, as in "The work orders could not be loaded." */
  name: string
  /** The rows, in the order in which they are shown. */
  rows: Row[]
  keyOf: (row: Row) => string
  /** Must be the same function each time. With a new function, every row is drawn again. */
  renderItem: (info: {item: Row}) => ReactElement
  /** Puts the rows under headings. */
  groupBy?: (rows: Row[]) => Section<Row>[]
  /** The list is still loading. Shows placeholders for the rows, or a spinner above rows that are already known. */
  isLoading: boolean
  placeholder: ReactElement
  /** The first load has failed. */
  hasFailed?: boolean
  /** The last refresh has failed. */
  isOutdated?: boolean
  reload: () => Promise<unknown>
  /** Shown if there are no rows. */
  empty: ReactElement
}

const FIRST_ROWS = 8
const PLACEHOLDERS = ['1', '2', '3', '4', '5']

const StyledViewSectionHeader = styled.View`
  flex-direction: row;
  justify-content: space-between;
  padding: ${({theme}) => theme.spacing.sm}px ${({theme}) => theme.spacing.md}px 0;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`

function Outdated({name}: {name: string}) {
  useBannerOfFailure()
  return <Notice text={`The ${name} could not be refreshed.`} />
}

/** Shows a screen's list of records. Also tells the user when the list is loading, empty, out of date or has failed. */
export function RecordList<Row>({
  name,
  rows,
  keyOf,
  renderItem,
  groupBy,
  isLoading,
  placeholder,
  hasFailed = false,
  isOutdated = false,
  reload,
  empty,
}: Props<Row>) {
  const {colors} = useAppTheme()
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})

  if (isLoading && rows.length === 0) {
    return (
      <View style={[COLUMN, styles.list]} accessible role="status" accessibilityLabel="Loading" aria-busy>
        {PLACEHOLDERS.map(key => (
          <View key={key}>{placeholder}</View>
        ))}
      </View>
    )
  }
  if (hasFailed) return <TryAgain text={`The ${name} could not be loaded.`} onPress={() => void reload()} />

  const listProps = {
    style: styles.list,
    contentContainerStyle: styles.content,
    keyExtractor: keyOf,
    renderItem,
    initialNumToRender: FIRST_ROWS,
    removeClippedSubviews: Platform.OS === 'android',
    ...scrollWhileTyping,
    refreshControl: (
      <RefreshControl refreshing={isRefreshing} onRefresh={() => void run(reload)} color={colors.primary} />
    ),
    ListHeaderComponent: isLoading ? (
      <ActivityIndicator style={styles.spinner} color={colors.primary} accessibilityLabel="Loading" />
    ) : isOutdated ? (
      <Outdated name={name} />
    ) : null,
    ListEmptyComponent: empty,
  }
  if (!groupBy) return <FlatList {...listProps} data={rows} />
  return (
    <SectionList
      {...listProps}
      sections={groupBy(rows)}
      renderSectionHeader={({section: {title, count}}) => (
        <StyledViewSectionHeader>
          <Text variant="titleMedium" accessibilityRole="header">
            {title}
          </Text>
          {count !== undefined && <Text variant="titleMedium">{count}</Text>}
        </StyledViewSectionHeader>
      )}
    />
  )
}

const styles = StyleSheet.create({
  list: {flex: 1},
  spinner: {padding: 16},
  content: {...COLUMN, paddingBottom: 100}, // keeps the last row clear of the home button
})
