import {hashKey} from '@tanstack/react-query'

import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

export type Subscriptions = Partial<WorkOrderSubscriptions>
export type NotificationType = keyof WorkOrderSubscriptions
export type Subscription = {
  enabled_channels: WorkOrderSubscriptions[NotificationType]['enabled_channels']
  branch_ids?: number[]
}

const TEXTS: Record<NotificationType, {name: string; help: string}> = {
  WORK_ORDER_USER_ASSIGNMENT: {
    name: 'Notifications for Work Orders Assigned to Me',
    help: 'Receive notifications when Work Orders are assigned to me and when updates are made to Work Orders assigned to me (e.g. tags added/removed).',
  },
  BRANCH_CREATE_WORK_ORDER: {
    name: 'Notifications for All New Work Orders',
    help: "Receive notifications when new Work Orders are created at the branches I've selected.",
  },
}
const textsOf = (type: string) =>
  Object.hasOwn(TEXTS, type) ? TEXTS[type as NotificationType] : {name: '', help: ''}

export const getFriendlyNotificationTypeName = (type: string) => textsOf(type).name
export const getHelperText = (type: string) => textsOf(type).help

// The order of keys in a record says nothing; that of a list does.
export const isSame = (a: Subscriptions, b: Subscriptions) => hashKey([a]) === hashKey([b])

/** The changes that are still to be saved; some may have been made while the others were on their way. */
export const without = (changes: Subscriptions, saved: Subscriptions): Subscriptions =>
  Object.fromEntries(
    Object.entries(changes).filter(([type, change]) => change !== saved[type as NotificationType]),
  )

/** Whether an edit of the loaded record is worth saving, and can be: whoever asks for news of branches names some. */
export function canSave(loaded: Subscriptions, edit: Subscriptions, shownTypes: NotificationType[]) {
  const branches = edit.BRANCH_CREATE_WORK_ORDER
  const lacksBranches = Boolean(branches?.enabled_channels?.length) && !branches?.branch_ids?.length
  // A user who can't see that row couldn't mend it either.
  const isBlocked = lacksBranches && shownTypes.includes('BRANCH_CREATE_WORK_ORDER')
  return !isBlocked && !isSame(loaded, edit)
}
