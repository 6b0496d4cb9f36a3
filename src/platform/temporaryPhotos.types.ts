/** Deletes the copies of photos that were made in earlier runs, to be picked or sent. */
export type ClearTemporaryPhotos = () => Promise<void>
