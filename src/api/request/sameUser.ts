import {KernelAuthentication} from '@/kernel/KernelAuthentication'

export class UserChangedError extends Error {
  name = 'UserChangedError'

  constructor() {
    super('Another user has signed in meanwhile.')
  }
}

/**
 * Ties requests that belong together to whoever is signed in now, or to the user named: photos, say, and then the
 * record that shows them. Call the result before each further one. It throws when that user has left, for phones are
 * shared and a mimicry link may change the user at any moment.
 *
 *     const assertSameUser = tieToUser()
 *     const photos = await uploadPresignedPhotos(chosen)
 *     assertSameUser()
 *     await dispatch(createDeliveryInspection(deliveryId, {photos}))
 */
export function tieToUser(userId = KernelAuthentication.getUserId()) {
  return function assertSameUser() {
    if (KernelAuthentication.getUserId() !== userId) throw new UserChangedError()
  }
}
