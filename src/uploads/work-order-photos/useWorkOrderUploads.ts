import type {RequestAuth} from '@/api/fetchAndValidate'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {putPhotoUpload, removePhotoUploads} from '@/store/photoUploads'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {findOnWorkOrder} from '../findOnWorkOrder'
import {forgetUpload, keepUpload} from '../keptUploads'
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
  (workOrderId: number, picked: WorkOrderUploadFile[]): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = Number(getState().auth.userId)
    const files = await Promise.all(picked.map(file => keepUpload(workOrderId, userId, file)))
    const target = {
      path: `/work-orders/${workOrderId}/file`,
      toRecord: toWorkOrderFileRecord,
      find: (url: string, auth: RequestAuth) => findOnWorkOrder(workOrderId, url, auth),
    }
    await uploadFiles(files, target, (file, progress) =>
      dispatch(putPhotoUpload({workOrderId, file, ...progress})),
    )
    const {byUri} = getState().photoUploads
    const failed = files.filter(({uri}) => byUri[uri]?.status === 'error').length
    // Its user may have gone on.
    if (failed > 0)
      dispatch(displayToast(`Photos of ${workOrderId} could not be uploaded. Open it to try again.`, 'error'))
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
      files.forEach(file => void forgetUpload(file))
      dispatch(removePhotoUploads(files.map(({uri}) => uri)))
      dispatch(forgetStored(workOrderId))
    },
  }
}
