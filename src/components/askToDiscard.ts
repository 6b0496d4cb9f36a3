import {dialogs} from '@/platform/dialogs'

const choices = (stay: string, leave: string) =>
  [
    {text: stay, style: 'cancel'},
    {text: leave, style: 'destructive'},
  ] as const

const DISCARD = choices('Keep Editing', 'Discard')
const LEAVE = choices('Keep Waiting', 'Leave')

/**
 * A close icon and a system's back gesture are easily touched: asks before typed text or photos are lost. Leaving stops
 * no request, so while they are being saved the question is another one.
 */
export async function askToDiscard(title: string, isSaving = false) {
  const answer = isSaving
    ? await dialogs.ask(
        'Leave without waiting?',
        'What you have entered is still being saved, and leaving does not stop that. If it fails, your entries will be lost.',
        [...LEAVE],
      )
    : await dialogs.ask(title, 'What you have entered will be lost.', [...DISCARD])
  return answer === 1
}
