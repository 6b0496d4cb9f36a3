import type {UserRecord} from '@/api-types/people'

type Named = Partial<Pick<UserRecord, 'first_name' | 'last_name'>>

/** Who has just been invited may have no name yet, or half of one. */
export const getFullName = (user?: Named | null) =>
  [user?.first_name, user?.last_name].filter(Boolean).join(' ')
