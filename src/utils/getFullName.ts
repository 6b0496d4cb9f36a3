import type {UserRecord} from '@/api-types/people'

type Named = Partial<Pick<UserRecord, 'first_name' | 'last_name'>>

/** Returns the first and last name. Users who have just been invited may have only one of them, or none. */
export const getFullName = (user?: Named | null) =>
  [user?.first_name, user?.last_name].filter(Boolean).join(' ')
