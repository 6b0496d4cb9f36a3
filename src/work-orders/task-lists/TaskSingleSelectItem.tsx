import {Text} from 'react-native'

import type {SingleSelectTaskItem} from '@/api-types/workOrders'
import {Dropdown} from '@/components/Dropdown'
import {useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {SaveStatus} from './SaveStatus'
import {useAnswer} from './useAnswer'

export function TaskSingleSelectItem({task}: {task: SingleSelectTaskItem}) {
  const {text} = useSurface()
  const {value, enter, finish, ...status} = useAnswer(task, 'selection_id')

  const options = task.selection_options.map(({work_order_single_select_option_id, display_name}) => ({
    value: work_order_single_select_option_id as number | null,
    label: display_name,
  }))
  const chosen = options.find(option => option.value === value)
  const chosenId = chosen?.value ?? null
  const choose = (selection_id: number | null) => {
    if (selection_id === chosenId) return
    enter(selection_id)
    finish(selection_id)
  }
  return (
    <>
      <Text style={[typography.textM, {color: text}]}>Selected Option: {chosen?.label}</Text>
      <Dropdown
        title={task.display_name}
        options={[{value: null, label: '-- Select an option --'}, ...options]}
        value={chosenId}
        onChange={choose}
      />
      <SaveStatus {...status} isSaved={false} />
    </>
  )
}
