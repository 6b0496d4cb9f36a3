import {type ComponentType, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {useViewSettings} from '@/api/queries/user'
import {searchWorkOrders} from '@/api/rules/workOrderRules'
import type {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {Navigation} from '@/components/canOpen'
import {Search} from '@/components/modals/Search'
import {COLUMN} from '@/ui-kit/column'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'

import {WorkOrderListBranchPicker} from '../branch-picker/WorkOrderListBranchPicker'
import {groupByBranch} from './groupByBranch'
import {useWorkOrderLists} from './useWorkOrderLists'
import {type CreationModalProps, WorkOrdersContainerHeader} from './WorkOrdersContainerHeader'
import {type WorkOrderRow, WorkOrdersList} from './WorkOrdersList'

type Props = {
  /** What the records are called, in the plural. */
  allSegmentLabel?: string
  /** Without a type, work orders and inspections are listed together, and presses send no analytics events. */
  workOrderTypeId?: WORK_ORDER_TYPE_ID
  /** The branches that are selected until the user chooses others. Undefined while they are loading. */
  defaultBranchIds?: number[]
  /** With `navigation` and `getModalComponent`, a header has the buttons "Back" and "New". */
  navigation?: Navigation & {goBack: () => void}
  getModalComponent?: () => ComponentType<CreationModalProps>
  onWorkOrderPress?: (workOrder: WorkOrderRow) => void
  onLongWorkOrderPress?: (workOrder: WorkOrderRow) => void
}

const MINE = 0
const OPEN = 0

/** Lists the work orders of the user, or the open work orders of chosen branches. */
export function WorkOrdersContainer({
  allSegmentLabel = 'Work Orders',
  workOrderTypeId,
  defaultBranchIds,
  navigation,
  getModalComponent,
  onWorkOrderPress,
  onLongWorkOrderPress,
}: Props) {
  const [activeSegment, setActiveSegment] = useState(MINE)
  const [assignedToMeFilter, setAssignedToMeFilter] = useState(OPEN)
  const [chosenBranches, setChosenBranches] = useState<number[]>()
  const knownBranches = chosenBranches ?? defaultBranchIds
  const selectedBranches = knownBranches ?? []
  const [searchText, setSearchText] = useState('')

  const isMine = activeSegment === MINE
  const isBranchSelected = selectedBranches.length > 0
  const areBranchesAwaited = !isMine && !knownBranches
  const {workOrders, isLoading, hasFailed, isOutdated, getWorkOrders} = useWorkOrderLists({
    shown: !isMine ? 'all' : assignedToMeFilter === OPEN ? 'open' : 'closed',
    branchIds: selectedBranches,
    workOrderTypeId,
  })
  const events = workOrderTypeId ? getWorkOrderTypeEvents(workOrderTypeId) : undefined

  const segmentChange = (segment: number) => {
    if (segment === MINE) events?.touchAssignedToMe()
    else events?.touchAllFilter()
    setActiveSegment(segment)
  }
  const assignedToMeFilterChange = (filter: number) => {
    if (filter === OPEN) events?.touchOpenFilter()
    else events?.touchClosedFilter()
    setAssignedToMeFilter(filter)
  }
  const applyBranches = (branchIds: number[]) => {
    events?.applyBranchFilters({branch_ids: branchIds.join(',')})
    setChosenBranches(branchIds)
  }

  return (
    <>
      {navigation && getModalComponent && (
        <WorkOrdersContainerHeader
          title={allSegmentLabel}
          navigation={navigation}
          getModalComponent={getModalComponent}
          workOrderTypeId={workOrderTypeId}
        />
      )}
      <SegmentedControl
        values={['Assigned To Me', `All ${allSegmentLabel}`]}
        selectedIndex={activeSegment}
        onTabPress={segmentChange}
      />
      {isMine ? (
        <SegmentedControl
          values={['Open', 'Closed']}
          selectedIndex={assignedToMeFilter}
          onTabPress={assignedToMeFilterChange}
          tabsContainerStyle={styles.filter}
        />
      ) : (
        <WorkOrderListBranchPicker
          selectedBranches={selectedBranches}
          setSelectedBranches={applyBranches}
          shouldFetchThirdPartyMSP
        />
      )}
      {!isMine && isBranchSelected && (
        <View style={COLUMN}>
          <Search
            placeholder={`Search ${allSegmentLabel}`}
            value={searchText}
            onChangeText={setSearchText}
            onFocus={events?.focusSearch}
          />
        </View>
      )}
      <WorkOrdersList
        // With each new choice, the list starts again at the top and first draws only a few rows. So it keeps up with
        // typing.
        key={[activeSegment, assignedToMeFilter, selectedBranches, searchText].join()}
        workOrders={isMine ? workOrders : searchWorkOrders(workOrders, searchText)}
        isLoading={isLoading || areBranchesAwaited}
        hasFailed={hasFailed}
        isOutdated={isOutdated}
        getWorkOrders={getWorkOrders}
        branchSelected={isMine || isBranchSelected || areBranchesAwaited}
        allSegmentLabel={allSegmentLabel}
        groupBy={isMine ? groupByBranch : undefined}
        keyExtractorField={isMine ? 'assignment_id' : 'id'}
        onWorkOrderPress={onWorkOrderPress}
        onLongWorkOrderPress={onLongWorkOrderPress}
      />
    </>
  )
}

/** At first, selects the branches that the user has set as their own in the web product. */
export default function WorkOrdersContainerWithBranches(props: Props) {
  const {data, isLoading} = useViewSettings()
  const defaultBranchIds = data?.preferences?.defaultBranchIds ?? (isLoading ? undefined : [])
  return <WorkOrdersContainer defaultBranchIds={defaultBranchIds} {...props} />
}

const styles = StyleSheet.create({
  filter: {alignSelf: 'center', width: '40%', marginTop: 0, paddingHorizontal: 0},
})
