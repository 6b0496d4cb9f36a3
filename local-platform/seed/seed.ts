import {createBranches, createCompanies} from './companies'
import {createRoles, createUsers} from './people'

export type {Person} from './people'

export type SeedOptions = {
  /** How many assets the first company has; a few hundred unless given. */
  assets?: number
}

const byKey = <Key extends string, Item extends Record<Key, number>>(key: Key, items: Item[]) =>
  new Map(items.map(item => [item[key] as number, item]))

/** Everything that the servers know, the same at every start but for its dates, which are relative to now. */
export function createData(_options: SeedOptions = {}) {
  const companies = byKey('company_id', createCompanies())
  const branches = byKey('branch_id', createBranches(companies))
  const users = byKey('user_id', createUsers(companies, branches))
  return {
    companies,
    branches,
    users,
    /** What people do, for the sign-in page. */
    roles: createRoles(),
    /** Notification subscriptions by user. */
    subscriptions: new Map(
      [...users.keys()].map(userId => [
        userId,
        {
          WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: ['push']},
          BRANCH_CREATE_WORK_ORDER: {enabled_channels: [], branch_ids: []},
        } as Record<string, {enabled_channels: string[]; branch_ids?: number[]}>,
      ]),
    ),
  }
}

export type Data = ReturnType<typeof createData>
