import {View} from 'react-native'

import {PartsCard} from '@/inventory/PartsCard'

import {TaskLists} from '../task-lists/TaskLists'
import {TimeTrackingCard} from '../time/TimeTrackingCard'
import {UpdatesCard} from '../updates/UpdatesCard'
import {AssetDataCard} from './asset-card/AssetDataCard'
import {DetailsCard} from './details-card/DetailsCard'
import type {LayoutProps} from './layout.types'
import {useShowsAll} from './useShowsAll'

/** One column. */
export function WorkOrderDetailsPhone({feedEvents, onUpdatesLayout, ...card}: LayoutProps) {
  const showsAll = useShowsAll()
  return (
    <View>
      <DetailsCard {...card} />
      {showsAll && (
        <>
          <AssetDataCard {...card} />
          <View onLayout={({nativeEvent}) => onUpdatesLayout(nativeEvent.layout)}>
            <UpdatesCard {...card} feedEvents={feedEvents} />
          </View>
          <TaskLists {...card} />
          <PartsCard {...card} />
          <TimeTrackingCard {...card} />
        </>
      )}
    </View>
  )
}
