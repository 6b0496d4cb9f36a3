import {dialogs} from '@/platform/dialogs'

/** Asks before something is done that can't be taken back. `removal` is the word on the button that takes something away. */
export const askToConfirm = async (title: string, message: string, removal?: string) =>
  (await dialogs.ask(title, message, [
    {text: 'Cancel', style: 'cancel'},
    removal ? {text: removal, style: 'destructive'} : {text: 'Confirm'},
  ])) === 1
