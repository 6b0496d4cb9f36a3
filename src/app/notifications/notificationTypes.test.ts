import {canSave, type NotificationType, type Subscriptions} from './notificationTypes'

const BOTH: NotificationType[] = ['BRANCH_CREATE_WORK_ORDER', 'WORK_ORDER_USER_ASSIGNMENT']
const loaded: Subscriptions = {
  WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: ['email', 'push']},
  BRANCH_CREATE_WORK_ORDER: {enabled_channels: ['push'], branch_ids: [7]},
}
const withoutBranches: Subscriptions = {
  ...loaded,
  BRANCH_CREATE_WORK_ORDER: {enabled_channels: ['email'], branch_ids: []},
}
const emailOnly: Subscriptions = {WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: ['email']}}

it.each([
  ['disables Save if nothing has changed', loaded, {...loaded}, BOTH, false],
  [
    'disables Save if only the order of the keys has changed',
    loaded,
    {...loaded, BRANCH_CREATE_WORK_ORDER: {branch_ids: [7], enabled_channels: ['push']}},
    BOTH,
    false,
  ],
  ['enables Save if a channel was removed', loaded, {...loaded, ...emailOnly}, BOTH, true],
  ['disables Save if notifications for new work orders have no branch', loaded, withoutBranches, BOTH, false],
  [
    'enables Save if the row without a branch is hidden',
    withoutBranches,
    {...withoutBranches, ...emailOnly},
    ['WORK_ORDER_USER_ASSIGNMENT'],
    true,
  ],
] as [string, Subscriptions, Subscriptions, NotificationType[], boolean][])(
  '%s',
  (_, before, edit, shownTypes, isPossible) => {
    expect(canSave(before, edit, shownTypes)).toBe(isPossible)
  },
)
