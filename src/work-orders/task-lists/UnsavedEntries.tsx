import {Text, View} from 'react-native'

import {getTaskKey} from '@/api/taskListRules'
import {getEntryKey, getHomelessTexts, getUnsavedTasks} from '@/api/thunks/taskEntries'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {askToDiscard} from '@/components/askToDiscard'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {removeTaskEntry, type TaskEntry} from '@/store/taskEntries'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {useTaskListsContext} from './TaskListsContext'

/** Leads back to what was entered, when it could not be saved after its task was closed. */
export function UnsavedEntries({onPressTask}: {onPressTask: (task: WorkOrderTaskItem) => void}) {
  const styles = useStyles()
  const {workOrder} = useTaskListsContext()
  const entries = Object.values(useAppSelector(({taskEntries}) => taskEntries.byKey))
  return (
    <>
      {getUnsavedTasks(entries, workOrder).map(task => (
        <Touchable key={getTaskKey(task)} style={styles.row} onPress={() => onPressTask(task)}>
          <Text style={styles.text}>
            What you entered for “{task.display_name}” is not saved yet. Open it to try again.
          </Text>
        </Touchable>
      ))}
      <HomelessTexts workOrder={workOrder} title="The task that you wrote this for has been removed:" />
    </>
  )
}

type Props = {workOrder: Parameters<typeof getHomelessTexts>[1]; title: string}

/** What was typed for tasks that can't be opened any more, to be copied or discarded. */
export function HomelessTexts({workOrder, title}: Props) {
  const entries = Object.values(useAppSelector(({taskEntries}) => taskEntries.byKey))
  return getHomelessTexts(entries, workOrder).map(({task, patch}) => {
    const key = getEntryKey(task, 'text' in patch ? 'text' : 'note')
    return <HomelessText key={key} entryKey={key} patch={patch} title={title} />
  })
}

type TextProps = Pick<TaskEntry, 'patch'> & {entryKey: string; title: string}

function HomelessText({entryKey, patch, title}: TextProps) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const discard = async () => {
    if (await askToDiscard('Discard this text?')) dispatch(removeTaskEntry(entryKey))
  }
  return (
    <View style={styles.row}>
      <Text style={styles.text}>{title}</Text>
      <Text style={styles.typed} selectable>
        {patch.text ?? patch.note}
      </Text>
      <Touchable style={styles.discard} onPress={() => void discard()}>
        <Text style={styles.link}>Discard</Text>
      </Touchable>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 15, paddingVertical: 8},
  text: {...typography.textS, color: colors.negative},
  typed: {...typography.textS, paddingTop: 4, color: colors.text},
  discard: {alignSelf: 'flex-start', minHeight: 44, justifyContent: 'center'},
  link: {...typography.textS, color: colors.primaryBlue},
}))
