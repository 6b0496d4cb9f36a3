import {useEffect, useState} from 'react'
import {Keyboard} from 'react-native'

import type {AssetField} from './assetForm'

type Handle = {focus: () => void}

type Options = {
  getNext: (field: AssetField) => AssetField | undefined
  /** Opens the picker of a field. Without one it answers false: then the field takes the focus. */
  openPicker: (field: AssetField) => boolean
}

/** Leads from field to field, so that a form is filled without looking for the next one. */
export function useFieldWalk({getNext, openPicker}: Options) {
  const [handles] = useState(() => new Map<AssetField, Handle>())
  const [goal, setGoal] = useState<{field: AssetField}>()

  // Not before a picker has closed: as it goes, the focus returns to the field that has opened it.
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
    leadOn: (from: AssetField) => goTo(getNext(from)),
    /** For the `ref` of a field that can take the focus. */
    remember: (field: AssetField) => (handle: Handle | null) => {
      if (handle) handles.set(field, handle)
    },
  }
}
