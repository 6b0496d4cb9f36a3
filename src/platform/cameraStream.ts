import {PermissionRefused} from './PermissionRefused'

/**
 * Opens the back camera in a browser. Resolves with undefined if there is no camera. Rejects with `PermissionRefused`
 * if the user does not allow it.
 */
export async function openCamera(size: MediaTrackConstraints = {}) {
  try {
    return await navigator.mediaDevices?.getUserMedia({video: {facingMode: 'environment', ...size}})
  } catch (error) {
    const {name} = error as DOMException
    if (name === 'NotFoundError') return undefined
    throw name === 'NotAllowedError' ? new PermissionRefused('camera') : error
  }
}
