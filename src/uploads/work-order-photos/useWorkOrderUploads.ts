import type {RequestAuth} from '@/api/fetchAndValidate'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {putPhotoUpload, removePhotoUploads} from '@/store/photoUploads'
import type {AppThunk} from '@/store/thunks'

import {findOnWorkOrder} from '../findOnWorkOrder'
import type {WorkOrderUploadFile} from '../photoFiles'
import {uploadFiles} from './uploadFiles'

const toWorkOrderFileRecord = ({name, type, size, lastModified}: WorkOrderUploadFile, url: string) => ({
  date_updated: new Date(lastModified).toISOString(),
  mime_type: type,
  original_filename: name,
  size_bytes: size,
  url,
})

/** Resolves once each file has come to an end, good or bad, and the work order has been loaded anew. */
export const uploadToWorkOrder =
  (workOrderId: number, files: WorkOrderUploadFile[]): AppThunk<Promise<void>> =>
  async dispatch => {
    const target = {
      path: `/work-orders/${workOrderId}/file`,
      toRecord: toWorkOrderFileRecord,
      find: (url: string, auth: RequestAuth) => findOnWorkOrder(workOrderId, url, auth),
    }
    await uploadFiles(files, target, (file, progress) =>
      dispatch(putPhotoUpload({workOrderId, file, ...progress})),
    )
    try {
      await dispatch(fetchWorkOrder(workOrderId, true))
      dispatch(forgetStored(workOrderId))
    } catch {
      // The list goes on saying what has become of them: the work order doesn't show them yet.
    }
  }

/** As long as one of them has failed, its list still tells of all. */
const forgetStored =
  (workOrderId: number): AppThunk =>
  (dispatch, getState) => {
    const uploads = Object.values(getState().photoUploads.byUri).filter(
      upload => upload.workOrderId === workOrderId,
    )
    if (uploads.every(({status}) => status === 'finished'))
      dispatch(removePhotoUploads(uploads.map(({file}) => file.uri)))
  }

/** Photos and other files on their way to a work order: they go on whatever screen the user is on. */
export function useWorkOrderUploads({workOrderId}: {workOrderId: number}) {
  const dispatch = useAppDispatch()
  const byUri = useAppSelector(({photoUploads}) => photoUploads.byUri)
  const uploads = Object.values(byUri).filter(upload => upload.workOrderId === workOrderId)
  return {
    uploads,
    uploadFiles: (files: WorkOrderUploadFile[]) => dispatch(uploadToWorkOrder(workOrderId, files)),
    forgetStored: () => dispatch(forgetStored(workOrderId)),
    discard(files: WorkOrderUploadFile[]) {
      dispatch(removePhotoUploads(files.map(({uri}) => uri)))
      dispatch(forgetStored(workOrderId))
    },
  }
}
