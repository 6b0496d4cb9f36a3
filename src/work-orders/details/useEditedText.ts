import {useState} from 'react'

/** A text of the work order while it is edited. It follows what colleagues write, until the user begins to type. */
export function useEditedText(stored: string) {
  const [typed, setTyped] = useState<{text: string; over: string}>()
  const text = typed?.text ?? stored
  const hasChanged = text !== stored
  return {
    text,
    hasChanged,
    setText: (next: string) => setTyped({text: next, over: typed?.over ?? stored}),
    /** Of a colleague, who was faster: saving replaces it. */
    newer: typed && hasChanged && typed.over !== stored ? stored : undefined,
    forget: () => setTyped(undefined),
  }
}
