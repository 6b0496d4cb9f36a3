import {View} from 'react-native'

import {PartsCard} from '@/inventory/PartsCard'

import {TaskLists} from '../task-lists/TaskLists'
import {TimeTrackingCard} from '../time/TimeTrackingCard'
import {UpdatesCard} from '../updates/UpdatesCard'
import {AssetDataCard} from './asset-card/AssetDataCard'
import {DetailsCard} from './details-card/DetailsCard'
import type {LayoutProps} from './layout.types'
import {useDeferredCards} from './useDeferredCards'

/** Shows the cards of the details in one column. */
export function WorkOrderDetailsPhone({feedEvents, updatesRef, tasksRef, ...card}: LayoutProps) {
  const showsAll = useDeferredCards()
  return (
    <View>
      <DetailsCard {...card} />
      {showsAll && (
        <>
          <AssetDataCard {...card} />
          <View ref={updatesRef}>
            <UpdatesCard {...card} feedEvents={feedEvents} />
          </View>
          <View ref={tasksRef}>
            <TaskLists {...card} />
          </View>
          <PartsCard {...card} />
          <TimeTrackingCard {...card} />
        </>
      )}
    </View>
  )
}
