import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

import {sendOnce} from '@/api/request/sendOnce'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {WorkOrder} from '@/api-types/workOrders'
import {useForm} from '@/components/useForm'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {type Closing, complete, type Completion, completionKey} from './complete'

/** Holds the form that completes a work order or an inspection, and sends it to the server. */
export function useCompletionForm<Form>(
  {id, asset_id}: WorkOrder,
  open: (meters?: AssetStatusRecord) => Form,
) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const meters = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[asset_id ?? 0])
  // The busy overlay disappears after a while, but the button must stay disabled: a second request
  // would do everything twice.
  const isCompleting = useAppSelector(({loading}) => completionKey(id) in loading.fetchesInProgress)
  const {form, setForm, hasInput} = useForm(() => open(meters))
  const [send] = useState(() => sendOnce<Closing, WorkOrder>())
  const [assetId] = useState(asset_id)

  /** Sends the form. Resolves with true if the form can be closed. */
  const submit = (completion: Completion) => dispatch(complete(completion, {send, cache, assetId}))
  const change = (changes: Partial<Form>) => setForm(current => ({...current, ...changes}))
  return {form, setForm, change, hasInput, meters, isCompleting, submit}
}
