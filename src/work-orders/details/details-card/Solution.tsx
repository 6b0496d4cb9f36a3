import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import {useSurface} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'

import {ConflictingText} from '../../ConflictingText'
import {saveText} from '../saveField'
import {useEditedText} from '../useEditedText'
import {DetailsRow} from './DetailsRow'
import {FieldSheet} from './FieldSheet'
import {useFieldEditor} from './useFieldEditor'

/** Joins all lines of a text. In some texts, a line break is written as a backslash and a letter. */
export const joinLines = (text: string) => text.replace(/([\r\n]|\\r|\\n)+/g, ' ')

/** Shows what was done to solve the problem. A press lets the user change it. */
export function Solution({workOrder}: {workOrder: WorkOrder}) {
  const {id, work_order_type_id} = workOrder
  const stored = workOrder.solution ?? ''
  const {subtitle} = useSurface()
  const dispatch = useAppDispatch()
  const {text, hasChanged, setText, newer, forget} = useEditedText(stored)
  const editor = useFieldEditor((solution: string) => dispatch(saveText(id, 'solution', solution, stored)))

  const open = () => {
    getWorkOrderTypeEvents(work_order_type_id).touchAddSolution({workorder_id: id})
    editor.sheet.current?.setModalVisible()
  }
  return (
    <>
      <DetailsRow label="Solution" value={stored ? joinLines(stored) : 'Add Solution'} onPress={open} />
      <FieldSheet
        title="Solution"
        editor={editor}
        value={text && hasChanged ? text : undefined}
        hasInput={hasChanged}
        onClose={forget}
      >
        <View style={styles.content}>
          <TextArea
            style={styles.input}
            value={text}
            onChangeText={setText}
            autoFocus
            placeholder="Enter a solution..."
            placeholderTextColor={subtitle}
            accessibilityLabel="Solution"
          />
          <ConflictingText text={newer} />
        </View>
      </FieldSheet>
    </>
  )
}

const styles = StyleSheet.create({
  content: {padding: 16},
  input: {height: 200},
})
