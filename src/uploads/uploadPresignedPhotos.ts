import {refuse} from '@/api/request/ApiError'
import {getFreshToken} from '@/kernel/freshToken'
import {limitConcurrency} from '@/platform/limitConcurrency'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import type {UploadProgress} from '@/platform/putFile.types'
import {UnreadablePhoto} from '@/platform/UnreadablePhoto'

import type {PhotoUploadFile} from './photoFiles'
import {requestPresignedUrls, storedNameIn} from './presignedUrls'

/** The names of the photos that are stored. If the user tries again after a failure, they aren't sent again. */
const storedNames = new WeakMap<PhotoUploadFile, string>()

/**
 * Uploads the photos of a new record, before the record is saved. Resolves with the names of the stored
 * files, in order. If a photo fails, this uploads the others and then rejects. `onProgress` gets the
 * percentage of all photos together.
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
    // Trying again may never help. So tell users which photo to remove: they know it by its place in the form.
    const place = photos.findIndex(({uri}) => uri === error.uri) + 1
    refuse(`Photo ${place} could not be read. Please remove it, or try again.`)
  }
  return photos.map(photo => storedNames.get(photo)!)
}

/** Runs three uploads at a time. Phones start only a few more, and on a slow line, those that wait would be given up. */
const inTurn = limitConcurrency(3)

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
      const follow = ({loaded, total}: UploadProgress) => {
        sent[index] = loaded / total
        onProgress?.(Math.round((100 * sent.reduce((sum, part) => sum + part)) / photos.length))
      }
      await inTurn(() => putFile(address.upload_url, photo, follow))
      storedNames.set(photo, storedNameIn(address.download_url))
    }),
  )
  const failure = results.find(result => result.status === 'rejected')
  if (failure) throw failure.reason
}
