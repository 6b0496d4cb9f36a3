import {useQuery, type UseQueryOptions} from '@tanstack/react-query'

import {updates} from '@/platform/updates'
import type {UpdateMetadata} from '@/platform/updates.types'

/** The update that runs, the one that waits for the next start, and the newest on the device. */
export type UpdateStatus = Record<'current' | 'pending' | 'latest', UpdateMetadata | null>

async function readUpdateStatus(): Promise<UpdateStatus> {
  const [current, pending, latest] = await Promise.all([
    updates.getMetadata('running'),
    updates.getMetadata('pending'),
    updates.getMetadata('latest'),
  ])
  return {current, pending, latest}
}

/** Read once; the drawer's button and a pull on the account screen read it again. */
export const useCheckForAppUpdate = (options?: Partial<UseQueryOptions<UpdateStatus>>) =>
  useQuery({queryKey: ['codepush'], queryFn: readUpdateStatus, staleTime: Infinity, ...options})
