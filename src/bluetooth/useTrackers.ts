import {useQueries} from '@tanstack/react-query'
import {useState} from 'react'

import {COMPANY_TRACKERS, fetchCompanyTrackers} from '@/api/queries/company'
import {useUser} from '@/api/queries/useQueryFor'
import {limitConcurrency} from '@/platform/limitConcurrency'

import type {HeardTag} from './useHeardTags'

/** Returns those tags that belong to the company, each with the asset that carries it. */
export function useTrackers(tags: HeardTag[]) {
  const {company_id} = useUser()
  // Hundreds of requests at once would delay everything else that the user loads.
  const [inTurn] = useState(() => limitConcurrency(3))
  const lookups = useQueries({
    queries: tags.map(({serial, trackerTypeId}) => {
      const search = {device_serial: serial, tracker_type_id: trackerTypeId}
      return {
        queryKey: [COMPANY_TRACKERS, company_id, search],
        // With the signal, requests that still wait are cancelled when the user leaves the screen.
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
