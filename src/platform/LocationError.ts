/** Why a device doesn't tell its position; looked up both ways. */
export enum ERROR_CODES {
  LOCATION_UNKNOWN = 0,
  LOCATION_PERMISSION_DENIED = 1,
  NETWORK_ERROR = 2,
  LOCATION_TIMEOUT = 408,
  LOCATION_REQUEST_CANCELLED = 499,
}

export class LocationError extends Error {
  name = 'LocationError'

  constructor(readonly code: ERROR_CODES) {
    super(ERROR_CODES[code])
  }
}

const GIVE_UP_AFTER_MS = 30_000

/** In a basement some devices search for ever, and a browser may wait for an answer that its user never gives. */
export async function endInTime<Position>(search: Promise<Position>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new LocationError(ERROR_CODES.LOCATION_TIMEOUT)), GIVE_UP_AFTER_MS)
  })
  try {
    return await Promise.race([search, silence])
  } finally {
    clearTimeout(timer)
  }
}
