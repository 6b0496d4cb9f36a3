import type {ClearTemporaryPhotos} from './temporaryPhotos.types'

export const clearTemporaryPhotos: ClearTemporaryPhotos = async () => {
  const {Directory, Paths} = await import('expo-file-system')
  for (const folder of ['ImagePicker', 'ImageManipulator']) {
    const copies = new Directory(Paths.cache, folder)
    if (copies.exists) copies.delete()
  }
}
