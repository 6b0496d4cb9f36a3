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

// Compares the settings. The order of keys in a record doesn't matter, but the order of a list does.
export const isSame = (a: Subscriptions, b: Subscriptions) => hashKey([a]) === hashKey([b])

/** Returns the changes that are still unsaved: the user may have made new ones while `saved` was being sent. */
export const without = (changes: Subscriptions, saved: Subscriptions): Subscriptions =>
  Object.fromEntries(
    Object.entries(changes).filter(([type, change]) => change !== saved[type as NotificationType]),
  )

/** Whether the user can save: something has changed, and notifications for branches have at least one branch. */
export function canSave(loaded: Subscriptions, edit: Subscriptions, shownTypes: NotificationType[]) {
  const branches = edit.BRANCH_CREATE_WORK_ORDER
  const lacksBranches = Boolean(branches?.enabled_channels?.length) && !branches?.branch_ids?.length
  // Users who can't see the row for branches couldn't choose any, so they may save without.
  const isBlocked = lacksBranches && shownTypes.includes('BRANCH_CREATE_WORK_ORDER')
  return !isBlocked && !isSame(loaded, edit)
}
