import type {ClearTemporaryPhotos} from './temporaryPhotos.types'

// A browser makes none.
export const clearTemporaryPhotos: ClearTemporaryPhotos = async () => {}
