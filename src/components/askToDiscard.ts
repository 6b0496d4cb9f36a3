import {dialogs} from '@/platform/dialogs'

const choices = (stay: string, leave: string) =>
  [
    {text: stay, style: 'cancel'},
    {text: leave, style: 'destructive'},
  ] as const

const DISCARD = choices('Keep Editing', 'Discard')
const LEAVE = choices('Keep Waiting', 'Leave')

const askToLeave = () =>
  dialogs.ask(
    'Leave without waiting?',
    'Saving goes on in the background. If it fails, your entries will be lost.',
    [...LEAVE],
  )

/**
 * Asks before typed text or photos are lost, because a close icon or a back gesture is easily touched. Resolves to
 * whether the user wants to leave. While the input is being saved, the question is another one, because leaving doesn't
 * stop the request. If `question` is a function, it asks the user itself.
 */
export async function askToDiscard(question: string | (() => Promise<boolean>), isSaving = false) {
  if (isSaving) return (await askToLeave()) === 1
  if (typeof question === 'function') return question()
  return (await dialogs.ask(question, 'What you have entered will be lost.', [...DISCARD])) === 1
}
