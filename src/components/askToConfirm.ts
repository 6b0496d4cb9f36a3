import {dialogs} from '@/platform/dialogs'

const CHOICES = [{text: 'Cancel', style: 'cancel'}, {text: 'Confirm'}] as const

/** Asks before something is done that can't be taken back. */
export const askToConfirm = async (title: string, message: string) =>
  CHOICES[await dialogs.ask(title, message, [...CHOICES])]?.text === 'Confirm'
