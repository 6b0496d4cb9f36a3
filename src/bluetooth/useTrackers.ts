import {useQueries} from '@tanstack/react-query'
import {useState} from 'react'

import {COMPANY_TRACKERS, fetchCompanyTrackers} from '@/api/queries/company'
import {useUser} from '@/api/queries/useQueryFor'
import {takeTurns} from '@/platform/takeTurns'

import type {HeardTag} from './useHeardTags'

/** Which of the tags are the company's, each with the asset that it is on. */
export function useTrackers(tags: HeardTag[]) {
  const {company_id} = useUser()
  // Hundreds of tags at once would hold up all else that the user asks for.
  const [inTurn] = useState(() => takeTurns(3))
  const lookups = useQueries({
    queries: tags.map(({serial, trackerTypeId}) => {
      const search = {device_serial: serial, tracker_type_id: trackerTypeId}
      return {
        queryKey: [COMPANY_TRACKERS, company_id, search],
        // With the signal, leaving the screen ends those that still wait.
        queryFn: ({signal}: {signal: AbortSignal}) =>
          inTurn(() => fetchCompanyTrackers(company_id!, search, signal)),
        enabled: Boolean(company_id),
        refetchOnWindowFocus: false,
      }
    }),
  })
  const failed = lookups.filter(({data, isError}) => isError && !data)
  return {
    rows: tags.flatMap((tag, index) => {
      const tracker = lookups[index].data?.[0]
      return tracker ? {tag, asset: tracker.asset} : []
    }),
    isLoading: lookups.some(({isLoading}) => isLoading),
    hasFailed: failed.length > 0,
    retry: () => failed.forEach(({refetch}) => void refetch()),
  }
}

export type TagOnAsset = ReturnType<typeof useTrackers>['rows'][number]
