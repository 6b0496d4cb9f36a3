import {StyleSheet, View} from 'react-native'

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
  isSaving: boolean
  /**
   * Runs `change`, which sends the note and resolves to the same change for the notes on the screen. Then closes the
   * modal. If it fails, the text stays in the modal, and the user reads `problem` and the reason.
   */
  save: (change: () => Promise<(notes: WorkOrderNote[]) => WorkOrderNote[]>, problem: string) => void
}

/** The button that adds a new note. */
export function NoteAddFooter({inputText, workOrderId, isSaving, save}: NoteFooterProps) {
  const note = inputText.trim()
  const {mutateAsync} = useAddNoteToWorkOrder({workOrderId}, {})
  const add = async () => {
    const added = await mutateAsync({note})
    return (notes: WorkOrderNote[]) => [...notes.filter(({id}) => id !== added.id), added]
  }
  return (
    <Button
      title="Submit"
      buttonType="primary"
      disabled={!note || isSaving}
      onPress={() => save(add, 'The note could not be saved.')}
    />
  )
}

type Props = NoteFooterProps & {
  noteId: number
  /** Whether the text differs from the saved note. */
  hasChanged: boolean
}

/** The buttons that change or delete a note. */
export function NoteEditFooter({inputText, noteId, hasChanged, workOrderId, isSaving, save}: Props) {
  const ids = {workOrderId, workOrderNoteId: noteId}
  const {run} = useOneAtATime({savesNothing: true})
  const update = useUpdateWorkOrderNote(ids, {})
  const remove = useDeleteWorkOrderNote(ids, {})

  const change = async () => {
    await update.mutateAsync({note: inputText})
    return (notes: WorkOrderNote[]) =>
      notes.map(other => (other.id === noteId ? {...other, note: inputText} : other))
  }
  const takeOut = async () => {
    await remove.mutateAsync()
    return (notes: WorkOrderNote[]) => notes.filter(({id}) => id !== noteId)
  }
  const askToDelete = async () => {
    if (await askToConfirm('Delete note', 'Are you sure you want to delete this note?', 'Confirm'))
      save(takeOut, 'The note could not be deleted.')
  }
  return (
    <View style={styles.footer}>
      <Button
        title="Delete Note"
        buttonType="negative"
        disabled={isSaving}
        onPress={() => void run(askToDelete)}
        containerStyle={styles.button}
      />
      <Button
        title="Update"
        buttonType="primary"
        disabled={!inputText || !hasChanged || isSaving}
        onPress={() => save(change, 'The note could not be changed.')}
        containerStyle={styles.button}
      />
    </View>
  )
}

const styles = StyleSheet.create({footer: {flexDirection: 'row', gap: 10}, button: {flex: 1}})
