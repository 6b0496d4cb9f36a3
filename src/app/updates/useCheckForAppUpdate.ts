import {useQuery, type UseQueryOptions} from '@tanstack/react-query'

import {updates} from '@/platform/updates'
import type {UpdateMetadata} from '@/platform/updates.types'

/** `current` is the update that runs, `pending` waits for the next start, and `latest` is the newest on the device. */
export type UpdateStatus = Record<'current' | 'pending' | 'latest', UpdateMetadata | null>

async function readUpdateStatus(): Promise<UpdateStatus> {
  const [current, pending, latest] = await Promise.all([
    updates.getMetadata('running'),
    updates.getMetadata('pending'),
    updates.getMetadata('latest'),
  ])
  return {current, pending, latest}
}

/** Reads the update status once. The drawer's button, and a pull on the account screen, read it again. */
export const useCheckForAppUpdate = (options?: Partial<UseQueryOptions<UpdateStatus>>) =>
  useQuery({queryKey: ['codepush'], queryFn: readUpdateStatus, staleTime: Infinity, ...options})
