import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import {getItem, removeItem, setItem} from '@/config/deviceStore'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

/** The work order, or the task of it, that a photo is taken for. */
export type PhotoPlace =
  Pick<LocalPhoto, 'workOrderId'> | Pick<TaskPhotoImage, 'workOrderId' | 'taskId' | 'taskTypeId' | 'taskName'>

const STORAGE_KEY = 'PHOTO_PLACE'

let isFolderFree: Promise<unknown> = Promise.resolve()

/** Until this has ended, the folder that camera and library write to may still be emptied. */
export function holdPickers(until: Promise<void>) {
  isFolderFree = until.catch(() => {})
  return until
}

export const pickersMayOpen = () => isFolderFree

/** Opens the camera, or the library. Android may end the app behind it: then the next run finds out whose photo it was. */
export async function takeFor<Result>(place: PhotoPlace, open: () => Promise<Result>) {
  const opened = {...place, userId: KernelAuthentication.getUserId(), openedAt: Date.now()}
  await setItem(STORAGE_KEY, JSON.stringify(opened))
  try {
    return await open()
  } finally {
    await forgetPlace()
  }
}

/** What a photo was taken for, if the app ended behind the camera. */
export async function readPlace(): Promise<(PhotoPlace & {userId: number; openedAt: number}) | undefined> {
  const text = await getItem(STORAGE_KEY)
  return text && JSON.parse(text)
}

export const forgetPlace = () => removeItem(STORAGE_KEY)
