import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {PhotoUpload} from '@/store/photoUploads'

import type {WorkOrderUploadFile} from '../photoFiles'
import {discardPhotos} from '../photoQueue'
import type {PhotoSource} from '../showStorageFullDialog'
import {isOfTask} from '../uploadRules'
import {useWorkOrderUploadsContext} from '../WorkOrderUploadsProvider'

/** Returns the uploads of a work order's own photos, without those of its tasks, and functions to change them. */
export function useWorkOrderUploads({workOrderId}: {workOrderId: number}) {
  const dispatch = useAppDispatch()
  const {addPhotos, retryUploads} = useWorkOrderUploadsContext()
  const {byId} = useAppSelector(({photoUploads}) => photoUploads)
  const isOwn = ({image}: PhotoUpload) => image.workOrderId === workOrderId && !isOfTask(image)
  return {
    uploads: Object.values(byId).filter(isOwn),
    uploadFiles(files: WorkOrderUploadFile[], source: PhotoSource) {
      const photos = files.map(file => ({...file, workOrderId}))
      return addPhotos(photos, source)
    },
    retryUploads,
    discardUploads: (uploads: PhotoUpload[]) => dispatch(discardPhotos(uploads.map(({image}) => image))),
  }
}
