import type {ClearTemporaryPhotos} from './temporaryPhotos.types'

// Does nothing, because a browser makes no copies of photos.
export const clearTemporaryPhotos: ClearTemporaryPhotos = async () => {}
