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
 * A close icon and a system's back gesture are easily touched: asks before typed text or photos are lost. Leaving stops
 * no request, so while they are being saved the question is another one. A function asks the first in its own words.
 */
export async function askToDiscard(question: string | (() => Promise<boolean>), isSaving = false) {
  if (isSaving) return (await askToLeave()) === 1
  if (typeof question === 'function') return question()
  return (await dialogs.ask(question, 'What you have entered will be lost.', [...DISCARD])) === 1
}
