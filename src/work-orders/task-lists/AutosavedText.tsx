import {useState} from 'react'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {TextArea} from '@/ui-kit/TextArea'

import {ConflictingText} from '../ConflictingText'
import {SaveStatus} from './SaveStatus'
import {useAutosave} from './useAnswer'

type Props = {
  task: WorkOrderTaskItem
  field: 'text' | 'note'
  label: string
  height: number
  onTyped?: () => void
}

/** A text field that saves itself when the user stops typing. */
export function AutosavedText({task, field, label, height, onTyped}: Props) {
  const [isTyping, setIsTyping] = useState(false)
  const {value, newer, enter, save, ...status} = useAutosave(task, field, isTyping)
  const type = (text: string) => {
    setIsTyping(true)
    enter(text)
    onTyped?.()
  }
  const tryAgain = () => {
    enter(value, true)
    void save()
  }
  return (
    <>
      <SaveStatus {...status} tryAgain={tryAgain} />
      <TextArea
        style={{height}}
        value={value ?? ''}
        onChangeText={type}
        onBlur={() => setIsTyping(false)}
        accessibilityLabel={`${label}: ${task.display_name}`}
      />
      <ConflictingText text={newer} />
    </>
  )
}
