import type {UserRecord} from '@/api-types/people'
import type {CompanyTag} from '@/api-types/workOrders'

import {filterTagsBySearch, sortBySelectedTags} from './tagRules'
import {filterUsersBySearch, getAssignmentsText, sortBySelectedUsers} from './userRules'

const tags = ['alpha', 'sump pump', 'Zeta', null, 'Brakes'].map((name, id) => ({id, name}) as CompanyTag)

it('lists selected tags first, and sorts by name with capitals before small letters', () => {
  const sorted = sortBySelectedTags(tags, [1, 3])
  expect(sorted.map(({name}) => name)).toEqual(['sump pump', null, 'Brakes', 'Zeta', 'alpha'])
})

it.each([
  ['PUMP', [1]],
  [' sump', []],
  ['', [0, 1, 2, 3, 4]],
])('finds tags by "%s"', (search, ids) => {
  expect(filterTagsBySearch(tags, search).map(({id}) => id)).toEqual(ids)
})

const user = (user_id: number, first_name: string | null, last_name: string | null, email_address?: string) =>
  ({user_id, first_name, last_name, email_address}) as UserRecord
const users = [
  user(1, 'Mia', 'adams'),
  user(2, 'Joanne', 'Smith'),
  user(3, 'Ann', 'Smith'),
  user(4, 'Cody', null, 'hannah@fleet.example'),
  user(5, 'Lou', 'Baker'),
]

it('lists selected users first, sorts by last name, and leaves out the signed-in user', () => {
  expect(sortBySelectedUsers(users, [2, 4], 5).map(({user_id}) => user_id)).toEqual([2, 4, 3, 1])
})

it.each([
  ['ANN', [2, 3, 4]],
  ['Ann Smith', []],
])('finds users by "%s" in their first name, last name or e-mail address', (search, ids) => {
  expect(filterUsersBySearch(users, search).map(({user_id}) => user_id)).toEqual(ids)
})

it.each([
  [undefined, 'None'],
  [[], 'None'],
  [[users[2]], 'Ann Smith'],
  [[users[3]], 'Cody '],
  [[users[2], users[0], users[1]], 'Ann Smith, +2 more'],
])('shows who is assigned: %j', (assigned, text) => {
  expect(getAssignmentsText(assigned?.map(one => ({user: one})))).toBe(text)
})
