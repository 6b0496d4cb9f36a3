/** Why a device doesn't tell its position; looked up both ways. */
export enum ERROR_CODES {
  LOCATION_UNKNOWN = 0,
  LOCATION_PERMISSION_DENIED = 1,
  NETWORK_ERROR = 2,
  LOCATION_TIMEOUT = 408,
  LOCATION_REQUEST_CANCELLED = 499,
}
