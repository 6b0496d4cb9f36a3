import {useState} from 'react'

/** Holds a text of the work order while the user edits it. Until the user types, it shows the changes of colleagues. */
export function useEditedText(stored: string) {
  const [typed, setTyped] = useState<{text: string; over: string}>()
  const text = typed?.text ?? stored
  const hasChanged = text !== stored
  return {
    text,
    hasChanged,
    setText: (next: string) => setTyped({text: next, over: typed?.over ?? stored}),
    /** The text of a colleague who was faster. Saving replaces it. */
    newer: typed && hasChanged && typed.over !== stored ? stored : undefined,
    forget: () => setTyped(undefined),
  }
}
