import {useEffect, useRef, useState} from 'react'

import type {PublisherEvent, RequestStream} from '@/api/request/stream'
import {AssetPublishers} from '@/api/resources/assets'
import {CompanyPublishers} from '@/api/resources/companies'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import {runRequest} from '@/api/thunks/runRequest'
import type {AssetRecord} from '@/api-types/assets'
import {sortAssetsByTypeAndCustomName} from '@/assets/assetHelpers'
import {useAppDispatch} from '@/store/hooks'

const SEARCHES_AFTER_MS = 500
const MIN_SEARCH_LENGTH = 3

const headers = {'X-Fields': XFieldsMasks.assets.picker}

type AssetStream = RequestStream<PublisherEvent<{name: 'assets'; assets: AssetRecord[]}>>
type Question = {label: string; send: () => AssetStream}

const searchFor = (search: string): Question => ({
  label: 'AssetsJobs.fetchAll()',
  send: () => AssetPublishers.fetchAll({search: {search}, headers}),
})

const servicedBy = (companyId: number, branch_id?: number): Question => ({
  label: 'CompanyJobs.fetchServicedAssets()',
  send: () => CompanyPublishers.fetchServicedAssets(companyId, {search: {branch_id}, headers}),
})

type State = {
  assets: AssetRecord[]
  /** "waiting" means that the user is still typing. */
  phase: 'idle' | 'waiting' | 'loading' | 'failed'
  hasAsked: boolean
}

/**
 * Loads the assets to choose from. Only the latest request counts, even if the answer to an older request comes later.
 */
export function useAssetChoices() {
  const dispatch = useAppDispatch()
  const [state, setState] = useState<State>({assets: [], phase: 'idle', hasAsked: false})
  const latest = useRef<Question>(undefined)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const change = (changes: Partial<State>) => setState(before => ({...before, ...changes}))

  function ask(question: Question) {
    latest.current = question
    change({phase: 'loading', hasAsked: true})
    const settle = (outcome: Partial<State>) => latest.current === question && change(outcome)
    runRequest(dispatch, question.send(), {
      log: {label: question.label},
      success: 'assets',
      onSuccess: ({assets}) => settle({assets: sortAssetsByTypeAndCustomName(assets), phase: 'idle'}),
    }).catch(() => settle({phase: 'failed'}))
  }

  /** Searches when the user has stopped typing. If the text changes, answers to earlier searches are ignored. */
  function search(text: string) {
    clearTimeout(timer.current)
    latest.current = undefined
    if (text.length < MIN_SEARCH_LENGTH) return change({assets: [], phase: 'idle'})
    change({phase: 'waiting'})
    timer.current = setTimeout(() => ask(searchFor(text)), SEARCHES_AFTER_MS)
  }

  return {
    ...state,
    search,
    loadServiced: (companyId: number, branchId?: number) => ask(servicedBy(companyId, branchId)),
    tryAgain: () => latest.current && ask(latest.current),
  }
}
