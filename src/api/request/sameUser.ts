import {KernelAuthentication} from '@/kernel/KernelAuthentication'

export class UserChangedError extends Error {
  name = 'UserChangedError'

  constructor() {
    super('Another user has signed in meanwhile.')
  }
}

/**
 * Makes a function that throws if the user has changed. Use it for requests that belong together, such as the upload of
 * photos and then the record that shows them: call the function before each further request. Phones are shared, and a
 * mimicry link may change the user at any moment. `userId` is the user who must stay, usually the one signed in now.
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
