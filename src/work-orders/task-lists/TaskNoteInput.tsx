import {StyleSheet, Text} from 'react-native'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {useActivityContext} from '@/components/ActivityProvider'
import {useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {AutosavedText} from './AutosavedText'

/** The field for the note of a task. */
export function TaskNoteInput({task}: {task: WorkOrderTaskItem}) {
  const {text} = useSurface()
  const {isKeyboardOpen} = useActivityContext()
  return (
    <>
      {!isKeyboardOpen && (
        <Text style={[styles.title, {color: text}]} accessibilityRole="header">
          Additional Task Notes
        </Text>
      )}
      <AutosavedText task={task} field="note" label="Note" height={150} />
    </>
  )
}

const styles = StyleSheet.create({
  title: {...typography.textM, ...typography.semiBold, marginTop: 16},
})
