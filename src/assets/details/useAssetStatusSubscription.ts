import {useQueryClient} from '@tanstack/react-query'
import {useEffect, useEffectEvent} from 'react'

import {getAssetStatusQueryKey} from '@/api/queries/assetStatuses'
import type {TopicOptions} from '@/api/topics/subscribeToTopic'
import {useTopicSubscription} from '@/api/topics/useTopicSubscription'
import type {AssetStatusRecord} from '@/api-types/assets'

/** The fields of a status that have changed, and the id of the asset. */
export type AssetStatusMessage = Pick<AssetStatusRecord, 'asset_id'> & Partial<AssetStatusRecord>

type Subscription = {
  streamId: string
  /** Nothing is subscribed without it. */
  assetId?: number
  options?: TopicOptions
  /** Receives each change. Without it, the hook updates the cached status. */
  callback?: (message: AssetStatusMessage) => void
}

/** Follows an asset's live status while the component is shown. */
export function useAssetStatusSubscription({streamId, assetId, options, callback}: Subscription) {
  const cache = useQueryClient()
  const message = useTopicSubscription<AssetStatusMessage>(
    {
      name: 'asset-statuses',
      streamId,
      options: {asset_ids: [assetId], enabled: Boolean(assetId), buffer: 10, ...options},
    },
    [assetId],
  )

  const handOver = useEffectEvent((latest: AssetStatusMessage) => {
    if (callback) return callback(latest)
    cache.setQueryData<AssetStatusRecord>(
      getAssetStatusQueryKey(latest.asset_id),
      status => status && {...status, ...latest},
    )
  })
  useEffect(() => {
    if (message) handOver(message)
  }, [message])
}
