import {StyleSheet, View} from 'react-native'

import {ignoreFailure} from '@/api/thunks/follow'
import {
  useAddNoteToWorkOrder,
  useDeleteWorkOrderNote,
  useUpdateWorkOrderNote,
} from '@/api/work-order-service/useWorkOrderNotes'
import type {WorkOrderNote} from '@/api-types/workOrders'
import {askToConfirm} from '@/components/askToConfirm'
import {useOneAtATime} from '@/components/useOneAtATime'
import {Button} from '@/ui-kit/Button'

/** What the footers of the modal need to save or delete a note. */
export type NoteFooterProps = {
  inputText: string
  workOrderId: number
  isProcessing: boolean
  /** Called when a request starts, and when it has ended. */
  callbacks: {onMutate: () => void; onSettled: () => void}
  /** Shows the saved change in the work order, and closes the modal. */
  finish: (change: (notes: WorkOrderNote[]) => WorkOrderNote[]) => void
  /** Tells the user what has failed and why. The text stays in the modal. */
  fail: (error: Error, problem: string) => void
}

/** The button that adds a new note. */
export function NoteAddFooter({
  inputText,
  workOrderId,
  isProcessing,
  callbacks,
  finish,
  fail,
}: NoteFooterProps) {
  const note = inputText.trim()
  const {run} = useOneAtATime()
  const {mutateAsync} = useAddNoteToWorkOrder(
    {workOrderId},
    {
      ...callbacks,
      onSuccess: added => finish(notes => [...notes.filter(({id}) => id !== added.id), added]),
      onError: error => fail(error, 'The note could not be saved.'),
    },
  )
  return (
    <Button
      title="Submit"
      buttonType="primary"
      disabled={!note || isProcessing}
      onPress={() => run(() => mutateAsync({note}).catch(ignoreFailure))}
    />
  )
}

type Props = NoteFooterProps & {
  noteId: number
  /** Whether the text differs from the saved note. */
  hasChanged: boolean
}

/** The buttons that change or delete a note. */
export function NoteEditFooter({
  inputText,
  noteId,
  hasChanged,
  workOrderId,
  isProcessing,
  callbacks,
  finish,
  fail,
}: Props) {
  const ids = {workOrderId, workOrderNoteId: noteId}
  const {run} = useOneAtATime()
  const update = useUpdateWorkOrderNote(ids, {
    ...callbacks,
    onSuccess: () =>
      finish(notes => notes.map(other => (other.id === noteId ? {...other, note: inputText} : other))),
    onError: error => fail(error, 'The note could not be changed.'),
  })
  const remove = useDeleteWorkOrderNote(ids, {
    ...callbacks,
    onSuccess: () => finish(notes => notes.filter(({id}) => id !== noteId)),
    onError: error => fail(error, 'The note could not be deleted.'),
  })

  const askToDelete = async () => {
    if (await askToConfirm('Delete note', 'Are you sure you want to delete this note?', 'Confirm'))
      await remove.mutateAsync().catch(ignoreFailure)
  }
  return (
    <View style={styles.footer}>
      <Button
        title="Delete Note"
        buttonType="negative"
        disabled={isProcessing}
        onPress={() => run(askToDelete)}
        containerStyle={styles.button}
      />
      <Button
        title="Update"
        buttonType="primary"
        disabled={!inputText || !hasChanged || isProcessing}
        onPress={() => run(() => update.mutateAsync({note: inputText}).catch(ignoreFailure))}
        containerStyle={styles.button}
      />
    </View>
  )
}

const styles = StyleSheet.create({footer: {flexDirection: 'row', gap: 10}, button: {flex: 1}})
