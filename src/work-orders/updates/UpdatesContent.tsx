import {useRef, useState} from 'react'
import {Text, View} from 'react-native'

import type {FeedEvent} from '@/activity-feed/feedEvents'
import type {WorkOrder} from '@/api-types/workOrders'
import {VirtualizedColumn} from '@/components/VirtualizedColumn'
import {useAppSelector} from '@/store/hooks'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {LogPhotos, type LogPhotosHandle} from './LogPhotos'
import {type EditNote, UpdateItemWrapper} from './UpdateItemWrapper'
import {createUpdateLog, getPhotoKey, type LogPhoto, type UpdateLogItem} from './updateLog'
import {useParentWorkOrder} from './useParentWorkOrder'

const COLLAPSED_ROWS = 3
const USUAL_ROW_HEIGHT = 100

type Row = {key: string; item: UpdateLogItem; workOrderId: number}

/**
 * Returns a key for the row. A group takes the key of its first member, because the ids of
 * groups start again in each log.
 */
function getRowKey(item: UpdateLogItem) {
  if (item.type === 'image') return getPhotoKey(item.events[0])
  return item.type === 'file' ? item.events[0].id : item.id
}

const toRows = (workOrderId: number, log: UpdateLogItem[]): Row[] =>
  log.map(item => ({key: `${workOrderId} ${item.type} ${getRowKey(item)}`, item, workOrderId}))

function toParentRows({id, work_order_type_id, notes, images, work_order_files}: WorkOrder) {
  const header: UpdateLogItem = {
    type: 'header',
    id,
    parentWorkOrderId: id,
    parentWorkOrderTypeId: work_order_type_id,
  }
  return toRows(id, [header, ...createUpdateLog(notes, images, work_order_files)])
}

type Props = {workOrder: WorkOrder; feedEvents: FeedEvent[]; editNote: EditNote}

/** Shows the log of a work order, and below it the log of its parent. */
export function UpdatesContent({workOrder, feedEvents, editNote}: Props) {
  const styles = useStyles()
  const {id, notes, images, work_order_files, parent_work_order_id} = workOrder
  const myUser = useAppSelector(({auth}) => auth.user)
  const parent = useParentWorkOrder(parent_work_order_id)
  const [isExpanded, setIsExpanded] = useState(false)

  const ownRows = toRows(id, createUpdateLog(notes, images, work_order_files, feedEvents))
  const rows = parent ? [...ownRows, ...toParentRows(parent)] : ownRows

  const visibleRows = isExpanded ? rows : rows.slice(0, COLLAPSED_ROWS)
  const hiddenRows = rows.length - COLLAPSED_ROWS

  const photos = useRef<LogPhotosHandle>(null)
  const isHeld = (photo: LogPhoto) =>
    rows.some(
      ({item}) => item.type === 'image' && item.events.some(held => getPhotoKey(held) === getPhotoKey(photo)),
    )

  return (
    <View style={styles.log}>
      {rows.length === 0 && <Text style={styles.notice}>No Updates have been added</Text>}
      <VirtualizedColumn
        rows={visibleRows}
        usualHeight={USUAL_ROW_HEIGHT}
        renderRow={({key, ...row}) => (
          <UpdateItemWrapper key={key} {...row} myUser={myUser} photos={photos} editNote={editNote} />
        )}
      />
      {hiddenRows > 0 && (
        <Touchable style={styles.more} makesWay onPress={() => setIsExpanded(!isExpanded)}>
          <Text style={styles.link}>
            {isExpanded ? `Hide ${hiddenRows} Updates` : `Show ${hiddenRows} More Updates`}
          </Text>
        </Touchable>
      )}
      <LogPhotos ref={photos} isHeld={isHeld} />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  // The line below the last row must lie on the edge of the card.
  log: {paddingHorizontal: 10, marginBottom: -1},
  notice: {...typography.textM, padding: 20, color: colors.cvGray700, textAlign: 'center'},
  more: {minHeight: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
  link: {...typography.textM, color: colors.primaryBlue},
}))
