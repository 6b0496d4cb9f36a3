import type {OpenDateDialog} from './dateDialogs.types'

export const openDateDialog: OpenDateDialog = async () => {
  throw Object.assign(new Error('Only Android has date dialogs'), {code: 'E_NO_DATE_DIALOG'})
}
