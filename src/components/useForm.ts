import {useState} from 'react'

/**
 * What a form holds, and whether that differs from what it held when it was opened, or from what `setOpened` has put in
 * its place since.
 */
export function useForm<Form>(open: () => Form) {
  const [opened, setOpened] = useState(open)
  const [form, setForm] = useState(opened)
  return {form, setForm, opened, setOpened, hasInput: JSON.stringify(form) !== JSON.stringify(opened)}
}
