import {isSamePhoto, type PhotoUploadFile} from '@/uploads/photoFiles'

/** A form with photos to choose. */
type PhotoForm = {selectedPhotos: PhotoUploadFile[]}

export function withPhotos<Form extends PhotoForm>(form: Form, photos: PhotoUploadFile[]): Form {
  const selectedPhotos = [...form.selectedPhotos]
  for (const photo of photos) {
    if (!selectedPhotos.some(other => isSamePhoto(other, photo))) selectedPhotos.push(photo)
  }
  return {...form, selectedPhotos}
}

export const withoutPhoto = <Form extends PhotoForm>(form: Form, {uri}: PhotoUploadFile): Form => ({
  ...form,
  selectedPhotos: form.selectedPhotos.filter(photo => photo.uri !== uri),
})
