import {StyleSheet, View} from 'react-native'

import type {BooleanTaskItem} from '@/api-types/workOrders'

import {AnswerButton} from './AnswerButton'
import {SaveStatus} from './SaveStatus'
import {getTaskLook} from './taskRules'
import {useAnswer} from './useAnswer'

export function TaskCheckboxItem({task}: {task: BooleanTaskItem}) {
  const {value: completed = false, isSaving, isRefused, reason, enter, finish} = useAnswer(task, 'completed')
  const toggle = () => {
    enter(!completed)
    finish(!completed)
  }
  return (
    <View style={styles.answer}>
      <AnswerButton
        label={completed ? 'Completed' : 'Mark as Complete'}
        look={getTaskLook({...task, completed})}
        role="checkbox"
        isChosen={completed}
        onPress={toggle}
      />
      <SaveStatus isSaving={isSaving} isRefused={isRefused} reason={reason} />
    </View>
  )
}

const styles = StyleSheet.create({answer: {flexGrow: 1, justifyContent: 'center'}})
