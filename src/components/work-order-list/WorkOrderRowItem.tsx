import {memo} from 'react'
import {Text, TouchableOpacity, View} from 'react-native'

import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {Icon} from '@/ui-kit/Icon'
import {formatDate} from '@/utils/LocaleSettings'

import {useRowStyles} from './rowStyles'
import {TagGroup} from './TagGroup'
import {WorkOrderRowUsers} from './WorkOrderRowUsers'

type Props = {
  workOrder?: WorkOrder
  /** Without `onPress` and `onLongPress`, the row can't be pressed. */
  onPress?: (workOrder: WorkOrder) => void
  onLongPress?: (workOrder: WorkOrder) => void
  disabled?: boolean
  titleOf?: (workOrder: WorkOrder) => string
}

const numberOf = ({id, work_order_type_id}: WorkOrder) =>
  `${work_order_type_id === WORK_ORDER_TYPE_ID.workOrder ? 'WO' : 'INSP'}-${id}`

const DATE = {month: 'numeric', day: 'numeric', year: 'numeric', hour: 'numeric', minute: '2-digit'} as const

function assetLine({asset, asset_id}: WorkOrder) {
  const details = [asset?.custom_name || asset?.asset_id || asset_id, asset?.make?.name, asset?.model]
  return `Asset: #${details.filter(Boolean).join(' ')}`
}

/** The row of a work order or an inspection. Lists hold thousands of rows, so keep it to few and simple views. */
export const WorkOrderRowItem = memo(function WorkOrderRowItem({
  workOrder,
  onPress,
  onLongPress,
  disabled = false,
  titleOf = numberOf,
}: Props) {
  const styles = useRowStyles()
  if (!workOrder) return null

  const {id, tags, description, status, date_created, date_completed, asset_id, user_assignments} = workOrder
  const date = status?.name === 'Open' ? date_created : date_completed
  const content = (
    <View style={styles.content}>
      <View style={styles.titleLine}>
        <Text style={styles.bold}>{titleOf(workOrder)}</Text>
        <TagGroup tags={tags} showEmpty={false} />
      </View>
      {description ? <Text style={styles.description}>{description}</Text> : null}
      {date ? (
        <Text style={styles.text}>
          {status && <Text style={styles.bold}>{status.name}: </Text>}
          {formatDate(date, DATE)}
        </Text>
      ) : null}
      <View style={styles.footer}>
        {asset_id ? (
          <Text style={styles.asset} numberOfLines={1}>
            {assetLine(workOrder)}
          </Text>
        ) : null}
        <WorkOrderRowUsers users={user_assignments} />
      </View>
    </View>
  )

  const testID = `work-order-row-${id}`
  if (disabled || (!onPress && !onLongPress)) {
    return (
      <View style={styles.row} accessible testID={testID}>
        {content}
      </View>
    )
  }
  return (
    <TouchableOpacity
      accessibilityRole="button"
      style={styles.row}
      onPress={onPress && (() => onPress(workOrder))}
      onLongPress={onLongPress && (() => onLongPress(workOrder))}
      testID={testID}
    >
      {content}
      <Icon name="chevron-right" type="light" />
    </TouchableOpacity>
  )
})

export default WorkOrderRowItem
