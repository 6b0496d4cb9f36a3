import {memo, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {TASK_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {useActivityContext} from '@/components/ActivityProvider'
import {Icon} from '@/components/Icon'
import {device} from '@/platform/device'
import {FormScrollView} from '@/platform/FormScrollView'
import {surfaceStyles} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {typography} from '@/ui-kit/typography'

import {TaskCheckboxItem} from './TaskCheckboxItem'
import {TaskFooterPhotoUpload} from './TaskFooterPhotoUpload'
import {TaskInputItem} from './TaskInputItem'
import {TaskNoteInput} from './TaskNoteInput'
import {TaskSingleSelectItem} from './TaskSingleSelectItem'
import {TaskStateItem} from './TaskStateItem'
import {useAnswer} from './useAnswer'

const LONG_NAME = 50

function sizeOf(name: string | null) {
  const isLong = name && name.length > LONG_NAME
  if (device.isTablet()) return isLong ? typography.textM : typography.textL
  return isLong ? typography.textS : typography.textM
}

/** Shows one task, and the field for its answer or for its note. */
export const TaskItem = memo(function TaskItem({task}: {task: WorkOrderTaskItem}) {
  const styles = useStyles()
  const {isKeyboardOpen} = useActivityContext()
  const note = useAnswer(task, 'note')
  const [isNoteInputVisible, setIsNoteInputVisible] = useState(note.isRefused)
  return (
    <View style={styles.slide}>
      <FormScrollView contentContainerStyle={styles.task}>
        {task.required && <Text style={styles.badge}>Required</Text>}
        <Text style={[sizeOf(task.display_name), styles.name]} numberOfLines={5} accessibilityRole="header">
          {task.display_name}
        </Text>
        {isNoteInputVisible ? <TaskNoteInput task={task} /> : <TaskItemComponent task={task} />}
      </FormScrollView>
      {!isKeyboardOpen && (
        <TaskItemFooter
          task={task}
          hasNote={Boolean(note.value)}
          toggleNoteInput={() => setIsNoteInputVisible(isVisible => !isVisible)}
        />
      )}
    </View>
  )
})

function TaskItemComponent({task}: {task: WorkOrderTaskItem}) {
  switch (task.task_type_id) {
    case TASK_TYPE_ID.Boolean:
      return <TaskCheckboxItem task={task} />
    case TASK_TYPE_ID.State:
      return <TaskStateItem task={task} />
    case TASK_TYPE_ID.TextInput:
      return <TaskInputItem task={task} />
    case TASK_TYPE_ID.SingleSelect:
      return <TaskSingleSelectItem task={task} />
    default:
      return null
  }
}

/** The tasks with a note button. A newer server may have further kinds of tasks, whose notes this app could not save. */
const WITH_NOTE = [TASK_TYPE_ID.Boolean, TASK_TYPE_ID.State, TASK_TYPE_ID.SingleSelect]

type FooterProps = {task: WorkOrderTaskItem; hasNote: boolean; toggleNoteInput: () => void}

/** Shows the note button on the left, and the photos on the right. */
function TaskItemFooter({task, hasNote, toggleNoteInput}: FooterProps) {
  const styles = useStyles()
  return (
    <View style={styles.footer}>
      {WITH_NOTE.includes(task.task_type_id) && <NoteButton hasNote={hasNote} onPress={toggleNoteInput} />}
      <TaskFooterPhotoUpload task={task} />
    </View>
  )
}

function NoteButton({hasNote, onPress}: {hasNote: boolean; onPress: () => void}) {
  const {colors} = useAppTheme()
  return (
    <View>
      <Icon
        name="ri-chat-3-fill"
        size={30}
        color={hasNote ? colors.primary : colors.onSurface}
        onPress={onPress}
        containerStyle={noteStyles.button}
        accessibilityLabel={hasNote ? 'Note (1)' : 'Note'}
      />
      {hasNote && (
        <View style={noteStyles.count}>
          <Text style={[noteStyles.digit, {color: colors.onPrimary}]}>1</Text>
        </View>
      )}
    </View>
  )
}

const noteStyles = StyleSheet.create({
  button: {minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  // A view, because Android ignores `pointerEvents` on a text: the icon below would get no press in its middle.
  count: {position: 'absolute', top: 13, left: 0, right: 0, alignItems: 'center', pointerEvents: 'none'},
  digit: {fontSize: 12, fontWeight: '700'},
})

const useStyles = surfaceStyles(colors => ({
  slide: {
    flex: 1,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  task: {flexGrow: 1, alignItems: 'center', gap: 12, padding: 16},
  badge: {
    alignSelf: 'flex-end',
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.negative,
    color: colors.negative,
    fontSize: 12,
    fontWeight: '600',
  },
  name: {...typography.bold, color: colors.title, textAlign: 'center'},
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 56,
    paddingHorizontal: 16,
  },
}))
