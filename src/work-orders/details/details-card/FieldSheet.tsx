import type {PropsWithChildren} from 'react'
import {Keyboard, View} from 'react-native'

import {SaveFailure} from '@/components/SaveFailure'
import {ActionSheet} from '@/ui-kit/ActionSheet'
import {Modal} from '@/ui-kit/Modal'

import type {FieldEditor} from './useFieldEditor'

type Props<Value> = PropsWithChildren<{
  title: string
  saveTitle?: string
  /** Whether the change can't be undone. Then the button is red. */
  isDestructive?: boolean
  editor: FieldEditor<Value>
  /** The value that the button saves. Absent while there is nothing to save. */
  value?: Value
  /** Whether the user has entered something that closing the sheet would lose. */
  hasInput?: boolean
  onClose?: () => void
}>

/** The sheet in which the user changes one field of a record. */
export function FieldSheet<Value>({
  title,
  saveTitle = 'Save Changes',
  isDestructive = false,
  editor,
  value,
  hasInput = false,
  onClose,
  children,
}: Props<Value>) {
  const save = () => {
    if (value === undefined) return
    Keyboard.dismiss() // text typed from now on would be lost
    editor.save(value)
  }
  return (
    <ActionSheet
      title={title}
      setRef={editor.sheet}
      isBusy={editor.isSaving}
      mayClose={async () => !(hasInput || editor.isSaving) || editor.leave()}
      onClose={() => {
        editor.forgetFailure()
        onClose?.()
      }}
      footer={
        <View>
          <SaveFailure text={editor.failure} />
          <Modal.ActionButton
            title={saveTitle}
            buttonType={isDestructive ? 'negative' : 'primary'}
            disabled={value === undefined || editor.isSaving}
            pending={editor.isSaving}
            onPress={save}
          />
        </View>
      }
    >
      {children}
    </ActionSheet>
  )
}
