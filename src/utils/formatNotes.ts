import type {EntryNotes} from '@/api-types/time'

/** Returns the notes of a time entry as one text, or undefined if there are none. */
export function formatNotes(notes?: EntryNotes) {
  if (!Array.isArray(notes)) return (typeof notes === 'object' ? notes?.content : notes) || undefined
  const texts = notes.map(({content}) => content?.trim()).filter(Boolean)
  return texts.join(' ') || undefined
}
