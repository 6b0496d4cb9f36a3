import {fetchAndValidate} from '@/api/request/fetchAndValidate'
import {tieToUser} from '@/api/request/sameUser'
import {BuildConfig} from '@/config/BuildConfig'
import {getFreshToken} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import type {DevicePhoto} from '@/platform/photos.types'
import {putFile} from '@/platform/putFile'

import {cameraMap} from './photoFiles'
import {requestPresignedUrls, storedNameIn, VALID_CDN_TYPES} from './presignedUrls'

/** The photo in the form of a new machine. The form sends its id to the server. */
export type AssetPhoto = {original_filename: string; url: string; photo_id: number}

/** Uploads a photo for a new machine that isn't saved yet. */
export async function uploadAssetPhoto(photo: DevicePhoto): Promise<AssetPhoto> {
  const assertSameUser = tieToUser()
  const file = cameraMap(photo)
  const [address] = await requestPresignedUrls(
    await getFreshToken(),
    [file.filename],
    VALID_CDN_TYPES.images,
    {isTokenBare: true, service: BuildConfig.uploadSigningUrl},
  )
  if (!address) throw new Error('There is no address to store it at')
  await putFile(address.upload_url, file)

  const form = new FormData()
  form.append('filename', address.download_filename ?? storedNameIn(address.download_url))
  form.append('user_id', String(KernelAuthentication.getUserId()))
  const token = await getFreshToken()
  assertSameUser()
  const registered = await fetchAndValidate<{photo_id?: number} | undefined>(
    '/photos-v2',
    {apiJWT: token, apiToken: ''},
    {method: 'POST', headers: {authorization: `Bearer ${token}`}, body: form},
  )
  if (!registered?.photo_id) throw new Error('The server gave the photo no id')
  return {original_filename: file.filename, url: address.download_url, photo_id: registered.photo_id}
}
