import {type QueryKey, useQuery, type UseQueryOptions} from '@tanstack/react-query'

import {useAppSelector} from '@/store/hooks'

/** What a caller may lay over a query: `staleTime`, `refetchInterval` and the like. */
export type QueryOptions<Answer> = Omit<
  UseQueryOptions<Answer>,
  'queryKey' | 'queryFn' | 'enabled' | 'select'
> & {enabled?: boolean}

/** A query about whatever has this id. It waits until the id is known. */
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

/** The signed-in user; an empty record while there is none. */
export const useUser = () => useAppSelector(({auth}) => auth.user)

/** Asks for the fields of a mask alone. */
export const withFields = (mask: string) => ({headers: {'X-Fields': mask}})

export const sortByName = <Row extends {name: string | null}>(rows: Row[]) =>
  [...rows].sort((a, b) => (a.name ?? '').localeCompare(b.name ?? ''))
