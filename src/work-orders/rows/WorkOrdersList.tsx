import {memo, type ReactElement, useCallback, useState} from 'react'
import {FlatList, Platform, SectionList, StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import type {WorkOrder} from '@/api-types/workOrders'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'
import {useRetry} from '@/components/useRetry'
import {RefreshControl} from '@/platform/RefreshControl'
import {scrollWhileTyping} from '@/platform/scrollWhileTyping'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import type {Section} from './groupByBranch'
import {WorkOrderRowItem} from './WorkOrderRowItem'
import {WorkOrderRowLoading} from './WorkOrderRowLoading'

/** A user may be assigned to a work order more than once, so those rows are told apart by the assignment. */
export type WorkOrderRow = WorkOrder & {assignment_id?: number}

type Props = {
  /** In the order in which they are shown. */
  workOrders: WorkOrderRow[]
  /** Nothing is known yet: placeholders stand for the rows. */
  isLoading: boolean
  /** The first load has failed. */
  hasFailed?: boolean
  /** The last refresh has failed. */
  isOutdated?: boolean
  /** Loads the list again. */
  getWorkOrders: () => Promise<unknown>
  branchSelected?: boolean
  allSegmentLabel?: string
  emptyText?: string
  /** Puts the rows under headings. */
  groupBy?: (workOrders: WorkOrderRow[]) => Section<WorkOrderRow>[]
  keyExtractorField?: 'id' | 'assignment_id'
  onWorkOrderPress?: (workOrder: WorkOrderRow) => void
  onLongWorkOrderPress?: (workOrder: WorkOrderRow) => void
  /** Draws a row in place of the list's own. */
  renderItem?: (info: {item: WorkOrderRow}) => ReactElement
}

const FIRST_ROWS = 8
const PLACEHOLDERS = ['1', '2', '3', '4', '5']

const StyledViewSectionHeader = styled.View`
  flex-direction: row;
  justify-content: space-between;
  padding: ${({theme}) => theme.spacing.sm}px ${({theme}) => theme.spacing.md}px 0;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`

/** Work orders or inspections, or in one place whatever there is to say instead. */
export const WorkOrdersList = memo(function WorkOrdersList({
  workOrders,
  isLoading,
  hasFailed = false,
  isOutdated = false,
  getWorkOrders,
  branchSelected = false,
  allSegmentLabel = 'Work Orders',
  emptyText = `There are no available ${allSegmentLabel}`,
  groupBy,
  keyExtractorField = 'id',
  onWorkOrderPress,
  onLongWorkOrderPress,
  renderItem,
}: Props) {
  const {colors} = useAppTheme()
  const [isRefreshing, setIsRefreshing] = useState(false)
  const reload = useRetry(getWorkOrders)

  const drawRow = useCallback(
    ({item}: {item: WorkOrderRow}) =>
      item.limited_visibility ? (
        <WorkOrderRowItem workOrder={item} disabled />
      ) : (
        <WorkOrderRowItem workOrder={item} onPress={onWorkOrderPress} onLongPress={onLongWorkOrderPress} />
      ),
    [onWorkOrderPress, onLongWorkOrderPress],
  )

  if (!branchSelected) return <Notice text="Please select a Branch" />
  if (isLoading) {
    return (
      <View style={styles.list} role="status" accessibilityLabel="Loading" aria-busy>
        {PLACEHOLDERS.map(key => (
          <WorkOrderRowLoading key={key} />
        ))}
      </View>
    )
  }
  if (hasFailed) {
    return (
      <TryAgain
        text={`The ${allSegmentLabel.toLowerCase()} could not be loaded.`}
        onPress={() => void getWorkOrders()}
      />
    )
  }

  const refresh = async () => {
    setIsRefreshing(true)
    await reload()
    setIsRefreshing(false)
  }
  const listProps = {
    style: styles.list,
    contentContainerStyle: styles.content,
    keyExtractor: (item: WorkOrderRow) => String(item[keyExtractorField] ?? ''),
    renderItem: renderItem ?? drawRow,
    initialNumToRender: FIRST_ROWS,
    removeClippedSubviews: Platform.OS === 'android',
    ...scrollWhileTyping,
    refreshControl: (
      <RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh()} color={colors.primary} />
    ),
    ListHeaderComponent: isOutdated ? (
      <Notice text={`The ${allSegmentLabel.toLowerCase()} could not be refreshed.`} />
    ) : null,
    ListEmptyComponent: <Notice text={emptyText} />,
  }
  if (!groupBy) return <FlatList {...listProps} data={workOrders} />
  return (
    <SectionList
      {...listProps}
      sections={groupBy(workOrders)}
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
})

export default WorkOrdersList

const styles = StyleSheet.create({
  list: {flex: 1},
  content: {paddingBottom: 100}, // lets the last row come out from under the home button
})
