/** Deletes the copies of photos that the device's picker made in earlier runs. */
export type ClearTemporaryPhotos = () => Promise<void>
