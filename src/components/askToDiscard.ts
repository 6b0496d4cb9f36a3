import {dialogs} from '@/platform/dialogs'

const CHOICES = [
  {text: 'Keep Editing', style: 'cancel'},
  {text: 'Discard', style: 'destructive'},
] as const

/** A close icon and a system's back gesture are easily touched: asks before typed text or photos are lost. */
export const askToDiscard = async (title: string) =>
  CHOICES[await dialogs.ask(title, 'What you have entered will be lost.', [...CHOICES])]?.text === 'Discard'
