import {useEffect, useState} from 'react'
import {Keyboard} from 'react-native'

import type {AssetField} from './assetForm'

type Handle = {focus: () => void}

type Options = {
  getNext: (field: AssetField) => AssetField | undefined
  /** Opens the picker of a field. Returns false if the field has none: then the field gets the focus. */
  openPicker: (field: AssetField) => boolean
}

/** Leads the user from one field to the next, so that nobody has to look for it. */
export function useFocusNextField({getNext, openPicker}: Options) {
  const [handles] = useState(() => new Map<AssetField, Handle>())
  const [goal, setGoal] = useState<{field: AssetField}>()

  // Runs after the picker has closed, because a closing picker returns the focus to its own field.
  useEffect(() => {
    if (goal) handles.get(goal.field)?.focus()
  }, [goal, handles])

  function goTo(field: AssetField | undefined) {
    if (!field) return
    if (openPicker(field)) Keyboard.dismiss()
    else setGoal({field})
  }
  return {
    goTo,
    goToNext: (from: AssetField) => goTo(getNext(from)),
    /** For the `ref` of a field that can take the focus. */
    remember: (field: AssetField) => (handle: Handle | null) => {
      if (handle) handles.set(field, handle)
    },
  }
}
