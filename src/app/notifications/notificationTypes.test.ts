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
  ['nothing has changed', loaded, {...loaded}, BOTH, false],
  [
    'only the order of the keys has changed',
    loaded,
    {...loaded, BRANCH_CREATE_WORK_ORDER: {branch_ids: [7], enabled_channels: ['push']}},
    BOTH,
    false,
  ],
  ['a channel was taken away', loaded, {...loaded, ...emailOnly}, BOTH, true],
  ['news of no branch are asked for', loaded, withoutBranches, BOTH, false],
  [
    'the row that lacks its branches is hidden',
    withoutBranches,
    {...withoutBranches, ...emailOnly},
    ['WORK_ORDER_USER_ASSIGNMENT'],
    true,
  ],
] as [string, Subscriptions, Subscriptions, NotificationType[], boolean][])(
  'Save when %s',
  (_, before, edit, shownTypes, isPossible) => {
    expect(canSave(before, edit, shownTypes)).toBe(isPossible)
  },
)
