import {memo} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {getTaskKey, isCompleted} from '@/api/rules/taskListRules'
import type {WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import {ProgressBar} from '@/ui-kit/ProgressBar'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {TaskListItem} from './TaskListItem'
import {getPercentage, getTaskListCounts} from './taskRules'
import {useOptimisticTaskList} from './useOptimisticTaskList'

const UNFINISHED_SHOWN = 3

type Props = {
  taskList: WorkOrderTaskList
  failNeedsPhoto: boolean
  /** Shows all tasks, instead of only the next unfinished ones. */
  showHidden: boolean
  onPressTask: (task: WorkOrderTaskItem) => void
}

/** Shows one task list on the card: its progress, and its next tasks. */
export const TaskList = memo(function TaskList({taskList, failNeedsPhoto, showHidden, onPressTask}: Props) {
  const styles = useStyles()
  const answered = useOptimisticTaskList(taskList)
  const {name, description, items} = answered
  const counts = getTaskListCounts(answered, failNeedsPhoto)
  const percentage = getPercentage(counts)
  const shown = showHidden
    ? items
    : items.filter(item => !isCompleted(item, failNeedsPhoto)).slice(0, UNFINISHED_SHOWN)

  return (
    <View style={styles.list}>
      <Text style={styles.name} accessibilityRole="header">
        {name}
      </Text>
      {description ? <Text style={styles.description}>{description}</Text> : null}
      <View style={styles.counts}>
        <Text style={styles.text}>
          {counts.completed} / {counts.total} tasks completed
        </Text>
        <Text style={styles.text}>{percentage}%</Text>
      </View>
      <ProgressBar percentage={percentage} />
      {!showHidden && shown.length > 0 && <Text style={styles.label}>Next Unfinished Task(s):</Text>}
      {shown.map(item => (
        <TaskListItem
          key={getTaskKey(item)}
          item={item}
          failNeedsPhoto={failNeedsPhoto}
          onPress={onPressTask}
        />
      ))}
    </View>
  )
})

const useStyles = surfaceStyles(colors => ({
  list: {
    gap: 6,
    padding: 15,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  name: {...typography.textS, ...typography.semiBold, color: colors.text},
  description: {...typography.textS, ...typography.italic, color: colors.cvGray700},
  counts: {flexDirection: 'row', justifyContent: 'space-between'},
  text: {...typography.textS, color: colors.text},
  label: {...typography.textXS, marginTop: 6, color: colors.cvGray700},
}))
