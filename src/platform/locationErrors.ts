/** Why the position of the device is unknown. The app looks up the number by the name and the name by the number. */
export enum ERROR_CODES {
  LOCATION_UNKNOWN = 0,
  LOCATION_PERMISSION_DENIED = 1,
  NETWORK_ERROR = 2,
  LOCATION_TIMEOUT = 408,
  LOCATION_REQUEST_CANCELLED = 499,
}
