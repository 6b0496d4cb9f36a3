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
 * Uploads the photo of a new machine. Use it in the form, not in the screen that shows the photo: the user may open
 * another screen during the upload.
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

  // When the form is closed, nothing needs the photo. The next user must not see an error about it, either.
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
    // During the upload, the user may choose another photo, or remove this one.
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
    /** The photo that is being uploaded. The form must not be saved before the upload has ended. */
    uploading,
    /** A photo that could not be uploaded. It is kept for another try. */
    unsent,
    /**
     * The last uploaded photo, as it is on this device. It is shown from here, because the platform
     * needs a moment to process it.
     */
    uploaded,
    upload,
    remove,
  }
}
