import {Text} from 'react-native'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {useAppSelector} from '@/store/hooks'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {getUnsavedTasks} from './taskEntries'
import {useTaskListsContext} from './TaskListsContext'
import {getTaskKey} from './taskRules'

/** Leads back to what was typed, when the server refused it after its task was closed. */
export function UnsavedTexts({onPressTask}: {onPressTask: (task: WorkOrderTaskItem) => void}) {
  const styles = useStyles()
  const {workOrder} = useTaskListsContext()
  const entries = useAppSelector(({taskEntries}) => taskEntries.byKey)
  return getUnsavedTasks(Object.values(entries), workOrder).map(task => (
    <Touchable key={getTaskKey(task)} style={styles.row} onPress={() => onPressTask(task)}>
      <Text style={styles.text}>
        Your text for “{task.display_name}” is not saved yet. Open it to try again.
      </Text>
    </Touchable>
  ))
}

const useStyles = surfaceStyles(colors => ({
  row: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 15, paddingVertical: 8},
  text: {...typography.textS, color: colors.negative},
}))
