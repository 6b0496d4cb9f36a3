import {typeOf} from './useTimeEntryUserRevisionStatus'

it.each([
  [true, 'APPROVED', 'SOFT', 'SOFT_APPROVED'],
  [true, 'UNAPPROVED', 'HARD', 'UNAPPROVED'],
  [false, 'APPROVED', 'HARD', 'HARD_APPROVED'],
  [false, 'APPROVED', 'SOFT', 'PERMALOCKED'],
  [false, 'UNAPPROVED_BY_REVISION', 'HARD', 'PERMALOCKED'],
] as const)(
  'finds out why time can be changed or not (%s, %s, %s): %s',
  (can_revise, approval_status, approval_setting, type) =>
    expect(typeOf({can_revise, approval_status, approval_setting})).toBe(type),
)
