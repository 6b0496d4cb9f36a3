import {limitConcurrency} from './limitConcurrency'

/** Asks for a permission after all earlier questions are answered. Android treats a second open question as refused. */
export const queuePermissionRequest = limitConcurrency(1)
