import {useEffect, useRef, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {logError} from '@/platform/logError'
import type {DevicePhoto} from '@/platform/photos.types'
import {useAppDispatch} from '@/store/hooks'
import {dismissError, displayToast} from '@/store/toast'

import {type AssetPhoto, uploadAssetPhoto} from './uploadAssetPhoto'

const {uploadPhoto, removePhoto} = AnalyticsEventCatalog.events.addAsset

export type AssetPhotoUpload = ReturnType<typeof useAssetPhoto>

/**
 * The way of a photo into the form of a new machine. It belongs to the form, not to the screen that shows the photo: the
 * user may look at another one meanwhile.
 */
export function useAssetPhoto(onChange: (photo?: AssetPhoto) => void) {
  const dispatch = useAppDispatch()
  const [uploading, setUploading] = useState<DevicePhoto>()
  const [unsent, setUnsent] = useState<DevicePhoto>()
  const [uploaded, setUploaded] = useState<{photo: DevicePhoto; url: string}>()
  const latest = useRef<DevicePhoto>(undefined)

  function follow(photo?: DevicePhoto) {
    latest.current = photo
    setUploading(photo)
    setUnsent(undefined)
  }

  // Without its form nobody waits for a photo. The next user must not hear of it either.
  useEffect(
    () => () => {
      latest.current = undefined
    },
    [],
  )

  async function upload(photo: DevicePhoto) {
    const isSecondPress = latest.current === photo
    if (isSecondPress) return
    uploadPhoto()
    dispatch(dismissError()) // of the last try
    follow(photo)
    // Whatever becomes of it, another one may have been chosen meanwhile, or none.
    const isWanted = () => latest.current === photo
    try {
      const result = await uploadAssetPhoto(photo)
      if (!isWanted()) return
      setUploaded({photo, url: result.url})
      onChange(result)
      follow(undefined)
    } catch (error) {
      logError('Asset photo', {error})
      if (!isWanted()) return
      dispatch(displayToast('Failed to upload image, try again.', 'error'))
      follow(undefined)
      setUnsent(photo)
    }
  }

  function remove() {
    removePhoto()
    follow(undefined)
    onChange(undefined)
  }

  return {
    /** On its way: until it has arrived, the form must not be saved. */
    uploading,
    /** Could not be uploaded. It is kept for another try. */
    unsent,
    /** The platform takes a moment until it shows what it has got. */
    uploaded,
    upload,
    remove,
  }
}
