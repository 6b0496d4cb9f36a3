import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import {getItem, removeItem, setItem} from '@/config/deviceStore'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

/** The work order or the task that a photo is taken for. */
export type PhotoPlace =
  Pick<LocalPhoto, 'workOrderId'> | Pick<TaskPhotoImage, 'workOrderId' | 'taskId' | 'taskTypeId' | 'taskName'>

const STORAGE_KEY = 'PHOTO_PLACE'

let isFolderFree: Promise<unknown> = Promise.resolve()

/** Keeps camera and library closed until the promise has settled: until then, their folder may be emptied. */
export function holdPickers(until: Promise<void>) {
  isFolderFree = until.catch(() => {})
  return until
}

export const pickersMayOpen = () => isFolderFree

/**
 * Opens the camera or the library, and saves what the photo is for. If Android closes the app while the camera is open,
 * the app still knows after its next start where the photo belongs.
 */
export async function takeFor<Result>(place: PhotoPlace, open: () => Promise<Result>) {
  const opened = {...place, userId: KernelAuthentication.getUserId(), openedAt: Date.now()}
  await setItem(STORAGE_KEY, JSON.stringify(opened))
  try {
    return await open()
  } finally {
    await forgetPlace()
  }
}

/** Returns what a photo was taken for, if the app was closed while the camera was open. */
export async function readPlace(): Promise<(PhotoPlace & {userId: number; openedAt: number}) | undefined> {
  const text = await getItem(STORAGE_KEY)
  return text && JSON.parse(text)
}

export const forgetPlace = () => removeItem(STORAGE_KEY)
