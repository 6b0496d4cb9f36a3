/** Deletes the copies of photos that earlier runs of the app made to pick or send photos. */
export type ClearTemporaryPhotos = () => Promise<void>
