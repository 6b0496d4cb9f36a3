import {tieToUser} from '@/api/request/sameUser'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskPhotoImage} from '@/api-types/uploads'
import {getFreshToken} from '@/kernel/freshToken'

import {bringPhoto, releaseWhenShown} from '../bringPhoto'
import {requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'

const TASK_RESOURCES: Record<number, string> = {
  [TASK_TYPE_ID.Boolean]: 'work-order-checklist-items',
  [TASK_TYPE_ID.State]: 'work-order-state-items',
  [TASK_TYPE_ID.TextInput]: 'work-order-text-items',
  [TASK_TYPE_ID.SingleSelect]: 'work-order-single-select-items',
}

/**
 * Uploads a photo to its task. Resolves when the platform can show the photo, with its address, or with undefined
 * if the photo was discarded.
 */
export async function uploadTaskPhoto(photo: TaskPhotoImage) {
  const {name, taskId, taskTypeId, userId} = photo
  const assertSameUser = tieToUser(userId)
  const getAuth = async () => {
    const apiJWT = await getFreshToken()
    assertSameUser()
    return {apiJWT, apiToken: ''}
  }
  const url = await bringPhoto(photo, {
    getAuth,
    async getAddress() {
      const {apiJWT} = await getAuth()
      return (await requestPresignedUrls(apiJWT, [name], VALID_CDN_TYPES.images))[0]
    },
    path: `/${TASK_RESOURCES[taskTypeId]}/${taskId}/photos`,
    record: {filename: name},
  })
  await releaseWhenShown(photo)
  return url
}
