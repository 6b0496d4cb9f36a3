import {refuse} from '@/api/request/fetchAndValidate'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import {UnreadablePhoto} from '@/platform/UnreadablePhoto'

import type {PhotoUploadFile} from './photoFiles'
import {requestPresignedUrls, storedNameIn} from './presignedUrls'

/** What has been stored need not be sent again when the user tries again after a failure. */
const storedNames = new WeakMap<PhotoUploadFile, string>()

/**
 * Stores the photos of a record that is about to be saved, and yields the names that they are stored under, in
 * order. Rejects when a single one could not be stored, once all others are. `onProgress` hears the percentage.
 */
export async function uploadPresignedPhotos(
  photos: PhotoUploadFile[] = [],
  onProgress?: (percent: number) => void,
): Promise<string[]> {
  const waiting = photos.filter(photo => !storedNames.has(photo))
  try {
    if (waiting.length > 0) await storePhotos(waiting, onProgress)
  } catch (error) {
    if (!(error instanceof UnreadablePhoto)) throw error
    logError('uploadPresignedPhotos', {error})
    // Trying again may never help, and the user knows a photo by its place in the form.
    const place = photos.findIndex(({uri}) => uri === error.uri) + 1
    refuse(`Photo ${place} could not be read. Please remove it, or try again.`)
  }
  return photos.map(photo => storedNames.get(photo)!)
}

async function storePhotos(photos: PhotoUploadFile[], onProgress?: (percent: number) => void) {
  const addresses = await requestPresignedUrls(
    await getFreshToken(),
    photos.map(({filename}) => filename),
    'cdn',
    {isTokenBare: true},
  )
  const sent = photos.map(() => 0)
  const results = await Promise.allSettled(
    photos.map(async (photo, index) => {
      const address = addresses[index]
      if (!address) throw new Error(`There is no address to store ${photo.filename} at`)
      await putFile(address.upload_url, photo, ({loaded, total}) => {
        sent[index] = loaded / total
        onProgress?.(Math.round((100 * sent.reduce((sum, part) => sum + part)) / photos.length))
      })
      storedNames.set(photo, storedNameIn(address.download_url))
    }),
  )
  const failure = results.find(result => result.status === 'rejected')
  if (failure) throw failure.reason
}
