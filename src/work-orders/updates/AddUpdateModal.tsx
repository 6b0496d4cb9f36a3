import {use, useEffect, useRef, useState} from 'react'
import {Text, type TextInput} from 'react-native'

import {refusalOf} from '@/api/request/ApiError'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {refetch, patchAndRefetch} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {useModalForm} from '@/components/useModalForm'
import {FormScrollView} from '@/platform/FormScrollView'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {colors, hexToRgba} from '@/ui-kit/colors'
import {Modal} from '@/ui-kit/Modal'
import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'
import {TOAST_POSITION, type ToastOptions} from '@/ui-kit/toast/toastOptions'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'
import {typography} from '@/ui-kit/typography'

import {ConflictingText} from '../ConflictingText'
import {useEditedText} from '../details/useEditedText'
import {NoteAddFooter, NoteEditFooter, type NoteFooterProps} from './NoteFooters'
import type {NoteItem} from './updateLog'

const SHARED_ERROR_TOAST_CONFIG: ToastOptions = {
  iconName: 'times-circle',
  iconSize: '55',
  iconType: 'light',
  position: TOAST_POSITION.CENTER,
  toastContainerStyle: {backgroundColor: hexToRgba(colors.feedbackCvRed900, 0.9)},
  toastMessageStyle: {fontWeight: '500', marginTop: 10, textAlign: 'center'},
  toastStyle: {maxWidth: 350, minHeight: 90, minWidth: 50},
}

type Props = {
  close: () => void
  workOrderId: number
  /** The note to change or delete. Without it, the user writes a new note. */
  note?: NoteItem
}

/** Lets the user write, change or delete a note. Mount it only while it is open, so that it starts anew each time. */
export function AddUpdateModal({close, workOrderId, note}: Props) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const toast = use(ToastContext)
  const input = useRef<TextInput>(null)
  const workOrder: WorkOrder | undefined = useAppSelector(({workOrders}) => workOrders.byId[workOrderId])
  const stored = workOrder?.notes.find(({id}) => id === note?.id)
  const {text: inputText, hasChanged, setText, newer} = useEditedText((stored ?? note)?.note ?? '')
  const [reason, setReason] = useState<string>()

  // The note may have been changed on another device since the work order was loaded.
  const noteId = note?.id
  useEffect(() => {
    if (noteId) refetch(dispatch, workOrderId)
  }, [dispatch, workOrderId, noteId])

  const {save, leave, isSaving} = useModalForm({close, hasInput: hasChanged, question: 'Discard your note?'})

  const tellFailure = (error: unknown, problem: string, isOpen: boolean) => {
    logError('AddUpdateModal', {error, context: {workOrderId, noteId: note?.id}})
    const refusal = refusalOf(error)
    const message = `${problem} ${refusal ?? 'Please try again.'}`
    if (isOpen) {
      setReason(message)
      toast.show({...SHARED_ERROR_TOAST_CONFIG, message: refusal ?? message})
    } else {
      // Users who have left the form would miss a short message.
      const title = getWorkOrderTitle(workOrderId, workOrder?.work_order_type_id)
      dispatch(displayToast(`${title}: ${message}`, 'error'))
    }
  }
  const footer: NoteFooterProps = {
    inputText,
    workOrderId,
    isSaving,
    save: (change, problem) =>
      save(async isOpen => {
        setReason(undefined)
        if (toast.toast.visible) toast.hide() // The toast is from an earlier try.
        try {
          const changeNotes = await change()
          dispatch(patchAndRefetch(workOrderId, ({notes}) => ({notes: changeNotes(notes)})))
          return true
        } catch (error) {
          tellFailure(error, problem, isOpen())
          return false
        }
      }),
  }

  return (
    <Modal
      title={note ? 'Edit Update' : 'Add Update'}
      isVisible
      close={async () => {
        // An earlier try may have saved the note after all. If users don't see it, they write it again.
        if ((await leave()) && reason) refetch(dispatch, workOrderId)
      }}
      showLoadingSpinner={isSaving}
      onShow={() => input.current?.focus()}
    >
      <FormScrollView contentContainerStyle={styles.form}>
        <TextArea
          ref={input}
          value={inputText}
          onChangeText={setText}
          placeholder="Add Note..."
          placeholderTextColor={colors.inputPlaceHolder}
          accessibilityLabel="Note"
          numberOfLines={4}
          style={styles.input}
        />
        <ConflictingText text={newer} title="Changed on another device:" />
        {reason && <Text style={styles.reason}>{reason}</Text>}
        {note ? (
          <NoteEditFooter {...footer} noteId={note.id} hasChanged={hasChanged} />
        ) : (
          <NoteAddFooter {...footer} />
        )}
      </FormScrollView>
    </Modal>
  )
}

const useStyles = surfaceStyles(surface => ({
  form: {gap: 15, padding: 15},
  input: {height: 100},
  reason: {...typography.textS, color: surface.negative},
}))
