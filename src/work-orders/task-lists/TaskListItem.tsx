import {memo} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {isCompleted} from '@/api/rules/taskListRules'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {colors as palette} from '@/ui-kit/colors'
import {Icon, type IconName} from '@/ui-kit/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {getTaskLook, shouldRequirePhoto} from './taskRules'

type Props = {
  item: WorkOrderTaskItem
  failNeedsPhoto: boolean
  onPress: (item: WorkOrderTaskItem) => void
}

/** Shows one task on the card. */
export const TaskListItem = memo(function TaskListItem({item, failNeedsPhoto, onPress}: Props) {
  const styles = useStyles()
  const isMissing = item.required && !isCompleted(item)
  return (
    <Touchable
      style={styles.row}
      onPress={() => onPress(item)}
      testID={`task-${item.task_type_id}-${item.id}`}
    >
      <Text style={styles.name}>
        {item.display_name}
        {isMissing && ' *'}
      </Text>
      <TaskListItemIcon
        task={item}
        needsAttention={
          isMissing || shouldRequirePhoto({requirePhotoForFailedTask: failNeedsPhoto, task: item})
        }
      />
    </Touchable>
  )
})

/** Shows how the task was answered. Small marks tell that it has a note, or that something is missing. */
function TaskListItemIcon({task, needsAttention}: {task: WorkOrderTaskItem; needsAttention: boolean}) {
  const surface = useSurface()
  const look = getTaskLook(task)
  return (
    <View>
      <Icon {...look} color={surface[look.color]} size={22} />
      {task.note ? (
        <Badge name="comment-lines" ground="comment" color={palette.cvGray800} style={styles.lower} />
      ) : null}
      {needsAttention && (
        <Badge
          name="exclamation-circle"
          ground="circle"
          color={palette.feedbackCvRed500}
          style={styles.upper}
        />
      )}
    </View>
  )
}

type BadgeProps = {name: IconName; ground: IconName; color: string; style: object}

const Badge = ({name, ground, color, style}: BadgeProps) => (
  <View style={[styles.badge, style]}>
    <Icon name={ground} type="solid" size={18} color={palette.white} containerStyle={styles.ground} />
    <Icon name={name} type="solid" size={14} color={color} />
  </View>
)

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    right: -9,
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ground: {position: 'absolute'},
  upper: {top: -7},
  lower: {bottom: -7},
})

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: MIN_TOUCH_SIZE,
    paddingVertical: 6,
    paddingRight: 9,
  },
  name: {...typography.textS, flex: 1, color: colors.text},
}))
