import type {ClearTemporaryPhotos} from './temporaryPhotos.types'

export const clearTemporaryPhotos: ClearTemporaryPhotos = async () => {
  const {Directory, Paths} = await import('expo-file-system')
  const copies = new Directory(Paths.cache, 'ImagePicker')
  if (copies.exists) copies.delete()
}
