import {useState} from 'react'

/** What a form holds, and whether that differs from what it held when it was opened. */
export function useForm<Form>(open: () => Form) {
  const [opened] = useState(open)
  const [form, setForm] = useState(opened)
  return {form, setForm, hasInput: JSON.stringify(form) !== JSON.stringify(opened)}
}
