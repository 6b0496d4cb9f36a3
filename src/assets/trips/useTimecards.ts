import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import type {AssetTimecard} from '@/api-types/assets'
import {isHired} from '@/assets/details/isHired'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {toCompanyDay} from '@/utils/companyClock'
import {addDaysToISODate} from '@/utils/dates'
import {toDate} from '@/utils/toDate'

import {fetchTimecards} from './loadTrips'

const NONE: AssetTimecard[] = []
const DAYS_PER_PAGE = 7

/** Returns the first and the last day of one page. No page begins before the day on which a rental began. */
export function getTimecardDates(lastDay: string, rentalStart?: string) {
  const start = addDaysToISODate(lastDay, -DAYS_PER_PAGE)
  return {start: rentalStart && start <= rentalStart ? rentalStart : start, end: lastDay}
}

const today = () => toCompanyDay(new Date())

type Page = {
  state: 'loading' | 'loaded' | 'failed'
  lastDay: string
  /** The earliest day of all pages that have loaded. */
  firstDay?: string
  /** Whether the server had no data for the days of the last page. */
  isEmpty?: boolean
}

/** Returns what the asset did on each day, the latest first. Loads the latest days whenever the screen appears. */
export function useTimecards(assetId: number) {
  const dispatch = useAppDispatch()
  const timecards = useAppSelector(state => state.timecards.timecards[assetId]) ?? NONE
  const rentalStart = useAppSelector(({assets}) => {
    const asset = assets.assets[assetId] ?? {}
    const began = isHired(asset) ? toDate(asset.start_date) : undefined
    return began && toCompanyDay(began)
  })
  const [page, setPage] = useState<Page>({state: 'loading', lastDay: today()})

  const load = useCallback(
    async (lastDay: string) => {
      const {start, end} = getTimecardDates(lastDay, rentalStart)
      setPage(({firstDay}) => ({state: 'loading', lastDay, firstDay}))
      try {
        const count = await dispatch(fetchTimecards(assetId, start, end))
        setPage(({firstDay = start}) => ({
          state: 'loaded',
          lastDay,
          firstDay: start < firstDay ? start : firstDay,
          isEmpty: count === 0,
        }))
      } catch {
        setPage(({firstDay}) => ({state: 'failed', lastDay, firstDay}))
      }
    },
    [dispatch, assetId, rentalStart],
  )
  useFocusEffect(useCallback(() => void load(today()), [load]))

  const {state, lastDay, firstDay = lastDay, isEmpty = false} = page
  return {
    timecards,
    state,
    isEmpty,
    hasEarlier: firstDay !== rentalStart,
    loadEarlier: () => void load(firstDay),
    reload: () => void load(lastDay),
  }
}
