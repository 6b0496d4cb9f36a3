import {type QueryKey, useQuery, type UseQueryOptions} from '@tanstack/react-query'

import {useAppSelector} from '@/store/hooks'
import {compareTexts} from '@/utils/texts'

/** The options that callers can set for a query, such as `staleTime` and `refetchInterval`. */
export type QueryOptions<Answer> = Omit<
  UseQueryOptions<Answer>,
  'queryKey' | 'queryFn' | 'enabled' | 'select'
> & {enabled?: boolean}

/** Runs a query that needs an id. It waits until the id is known. */
export const useQueryFor = <Id extends number | string, Answer>(
  id: Id | null | undefined,
  queryKey: QueryKey,
  ask: (id: Id) => Promise<Answer>,
  {enabled = true, ...options}: QueryOptions<Answer> = {},
) =>
  useQuery({
    ...options,
    queryKey,
    queryFn: () => ask(id!),
    enabled: Boolean(id) && enabled,
  })

/** Returns the signed-in user, or an empty record while nobody is signed in. */
export const useUser = () => useAppSelector(({auth}) => auth.user)

/** Makes the settings of a request that asks only for the fields of a mask. */
export const withFields = (mask: string) => ({headers: {'X-Fields': mask}})

export const sortByName = <Row extends {name: string | null}>(rows: Row[]) =>
  [...rows].sort((a, b) => compareTexts(a.name, b.name))
