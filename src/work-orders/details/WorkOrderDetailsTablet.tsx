import {StyleSheet, View} from 'react-native'

import {PartsCard} from '@/inventory/PartsCard'

import {TaskLists} from '../task-lists/TaskLists'
import {TimeTrackingCard} from '../time/TimeTrackingCard'
import {UpdatesCard} from '../updates/UpdatesCard'
import {AssetDataCard} from './asset-card/AssetDataCard'
import {DetailsCard} from './details-card/DetailsCard'
import type {LayoutProps} from './layout.types'
import {useDeferredCards} from './useDeferredCards'

/** Shows the cards of the details in two columns of the same width. */
export function WorkOrderDetailsTablet({feedEvents, updatesRef, tasksRef, ...card}: LayoutProps) {
  const showsAll = useDeferredCards()
  return (
    <View style={styles.columns}>
      <View style={styles.column}>
        <DetailsCard {...card} />
        {showsAll && (
          <>
            <AssetDataCard {...card} />
            <TimeTrackingCard {...card} />
          </>
        )}
      </View>
      <View style={[styles.column, styles.second]}>
        {showsAll && (
          <>
            <View ref={updatesRef}>
              <UpdatesCard {...card} feedEvents={feedEvents} />
            </View>
            <PartsCard {...card} />
            <View ref={tasksRef}>
              <TaskLists {...card} />
            </View>
          </>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  columns: {flexDirection: 'row'},
  column: {flex: 1},
  second: {marginLeft: -15}, // each card has its own margin
})
