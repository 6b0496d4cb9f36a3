import {useState} from 'react'

/**
 * Holds the values of a form. `hasInput` tells whether they differ from the values with which it was opened, or from
 * newer ones that `setOpened` has set.
 */
export function useForm<Form>(open: () => Form) {
  const [opened, setOpened] = useState(open)
  const [form, setForm] = useState(opened)
  return {form, setForm, opened, setOpened, hasInput: JSON.stringify(form) !== JSON.stringify(opened)}
}
