/** The user or the administrator of this device does not let the app use the camera or see the photos. */
export class PermissionRefused extends Error {
  name = 'PermissionRefused'

  constructor(readonly what: 'camera' | 'photos') {
    super(`No permission to use the ${what}`)
  }
}
