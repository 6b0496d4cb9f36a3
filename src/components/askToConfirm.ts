import {dialogs} from '@/platform/dialogs'

/** Asks before something is done that can't be undone. `removal` is the button's text if something is removed. */
export const askToConfirm = async (title: string, message: string, removal?: string) =>
  (await dialogs.ask(title, message, [
    {text: 'Cancel', style: 'cancel'},
    removal ? {text: removal, style: 'destructive'} : {text: 'Confirm'},
  ])) === 1
