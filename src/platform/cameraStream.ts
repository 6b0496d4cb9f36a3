import {PermissionRefused} from './PermissionRefused'

/** The back camera as browsers give it. Yields nothing where there is no camera to look through. */
export async function openCamera(size: MediaTrackConstraints = {}) {
  try {
    return await navigator.mediaDevices?.getUserMedia({video: {facingMode: 'environment', ...size}})
  } catch (error) {
    const {name} = error as DOMException
    if (name === 'NotFoundError') return undefined
    throw name === 'NotAllowedError' ? new PermissionRefused('camera') : error
  }
}
