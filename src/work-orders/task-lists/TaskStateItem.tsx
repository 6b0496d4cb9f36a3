import {StyleSheet, Text, View} from 'react-native'

import {STATE_TASK_TYPE_ID} from '@/api-types/ids'
import type {StateTaskItem} from '@/api-types/workOrders'
import {useSurface} from '@/ui-kit/surface'

import {AnswerButton} from './AnswerButton'
import {SaveStatus} from './SaveStatus'
import {TASK_STATES} from './taskRules'
import {useAnswer} from './useAnswer'
import {useIsPhotoMissing} from './useIsPhotoMissing'

const {Pass, Fail, NA} = STATE_TASK_TYPE_ID

export function TaskStateItem({task}: {task: StateTaskItem}) {
  const {negative} = useSurface()
  const {value, enter, finish, ...status} = useAnswer(task, 'work_order_state_item_type_id')
  const isPhotoMissing = useIsPhotoMissing(task)

  const button = (state: STATE_TASK_TYPE_ID, size?: number) => {
    const {label, look} = TASK_STATES[state]
    const isChosen = state === value
    const choose = () => {
      if (isChosen) return
      enter(state)
      finish(state)
    }
    return (
      <AnswerButton
        label={label}
        look={isChosen ? look : {...look, color: 'cvGray600'}}
        size={size}
        role="radio"
        isChosen={isChosen}
        onPress={choose}
      />
    )
  }
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={task.display_name} style={styles.answers}>
      {isPhotoMissing && <Text style={[styles.hint, {color: negative}]}>Photo Required</Text>}
      <View style={styles.row}>
        {button(Fail)}
        {button(Pass)}
      </View>
      {button(NA, 45)}
      <SaveStatus {...status} isSaved={false} />
    </View>
  )
}

const styles = StyleSheet.create({
  answers: {flexGrow: 1, alignItems: 'center', alignSelf: 'stretch', justifyContent: 'center', gap: 16},
  hint: {fontWeight: '600'},
  row: {flexDirection: 'row', justifyContent: 'center', columnGap: 32},
})
