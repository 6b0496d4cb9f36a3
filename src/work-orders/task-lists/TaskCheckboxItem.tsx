import {StyleSheet, View} from 'react-native'

import type {BooleanTaskItem} from '@/api-types/workOrders'

import {AnswerButton} from './AnswerButton'
import {SaveStatus} from './SaveStatus'
import {getTaskLook} from './taskRules'
import {useAnswer} from './useAnswer'

export function TaskCheckboxItem({task}: {task: BooleanTaskItem}) {
  const {value: completed = false, enter, finish, ...status} = useAnswer(task, 'completed')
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
      <SaveStatus {...status} isSaved={false} />
    </View>
  )
}

const styles = StyleSheet.create({answer: {flexGrow: 1, justifyContent: 'center'}})
