import {useEffect, useEffectEvent, useRef, useState} from 'react'

import {cameraRoll} from '@/platform/cameraRoll'
import {logError} from '@/platform/logError'
import {PermissionRefused} from '@/platform/PermissionRefused'
import {cameraRollMap, type PhotoUploadFile} from '@/uploads/photoFiles'

const PHOTOS_PER_PAGE = 20

/** Returns the newest photos of the device. Each call of `readMore` adds one page. */
export function useCameraRoll() {
  const [photos, setPhotos] = useState<PhotoUploadFile[]>([])
  const [hasPhotosInRoll, setHasPhotosInRoll] = useState(true)
  const [failure, setFailure] = useState<'refused' | 'broken'>()
  const next = useRef({page: 1, exists: true, isReading: false})

  const readMore = async () => {
    const {page, exists, isReading} = next.current
    if (!exists || isReading) return
    next.current.isReading = true
    try {
      const {entries, hasNextPage} = await cameraRoll.getPhotos(PHOTOS_PER_PAGE * page)
      next.current = {page: page + 1, exists: hasNextPage, isReading: false}
      setPhotos(entries.map(cameraRollMap))
      setHasPhotosInRoll(entries.length > 0)
      setFailure(undefined)
    } catch (error) {
      next.current.isReading = false
      setFailure(error instanceof PermissionRefused ? 'refused' : 'broken')
      const name = 'CameraRollCatch'
      logError(name, {error, name, message: 'Error getting photos from camera roll'})
    }
  }

  // Read the first page here, because an empty list may never report that its end was reached.
  const readFirst = useEffectEvent(readMore)
  useEffect(() => void readFirst(), [])
  return {photos, hasPhotosInRoll, failure, readMore}
}
