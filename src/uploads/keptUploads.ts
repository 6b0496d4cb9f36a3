import {readOrFail, writeOrFail} from '@/config/deviceStore'
import {fileStore} from '@/platform/fileStore'
import {logError} from '@/platform/logError'

import type {WorkOrderUploadFile} from './photoFiles'

/**
 * Files on their way to work orders, of all who use this device: phones end apps at will, and those of a camera are
 * nowhere else. A list, and beside it a copy of each file.
 */

const STORAGE_KEY = 'WORK_ORDER_UPLOADS'

type Kept = Omit<WorkOrderUploadFile, 'uri' | 'path' | 'photo_metadata'> & {
  id: string
  userId: number
  workOrderId: number
  /** Where the file server has it. The work order may not know of it yet. */
  storedUrl?: string
}

const idOf = new WeakMap<WorkOrderUploadFile, string>()
/** Those of this run wait in the store. */
const known = new Set<string>()

let lastChange: Promise<unknown> = Promise.resolve()

function changeList(change: (files: Kept[]) => Kept[]) {
  const run = async () => {
    const text = await readOrFail(STORAGE_KEY)
    await writeOrFail(STORAGE_KEY, JSON.stringify(change(text ? JSON.parse(text) : [])))
  }
  const written = lastChange.then(run, run)
  lastChange = written
  return written
}

const orLog = (work: Promise<unknown>) => work.catch(error => logError('Files on the device', {error}))

const copies = new WeakMap<WorkOrderUploadFile, Promise<WorkOrderUploadFile>>()

/** Yields the file as it now lies in the app's own files, or as it was where the device has no room. */
export function keepUpload(workOrderId: number, userId: number, file: WorkOrderUploadFile) {
  const copy = idOf.has(file) ? Promise.resolve(file) : (copies.get(file) ?? keep(workOrderId, userId, file))
  copies.set(file, copy)
  return copy
}

async function keep(workOrderId: number, userId: number, file: WorkOrderUploadFile) {
  const id = `upload-${Date.now()}-${Math.random().toString(36).slice(2)}`
  try {
    const {uri, path: _path, photo_metadata: _metadata, ...rest} = file
    const copy = await fileStore.keepFile(uri, id)
    await changeList(files => [...files, {...rest, id, userId, workOrderId}])
    const kept = {...file, uri: copy, path: copy}
    idOf.set(kept, id)
    known.add(id)
    return kept
  } catch (error) {
    logError('Files on the device', {error})
    return file
  }
}

export const rememberStored = (file: WorkOrderUploadFile, storedUrl: string) =>
  orLog(changeList(files => files.map(one => (one.id === idOf.get(file) ? {...one, storedUrl} : one))))

export async function forgetUpload(file: WorkOrderUploadFile) {
  const id = idOf.get(file)
  if (!id) return
  await orLog(changeList(files => files.filter(one => one.id !== id)))
  await orLog(fileStore.removeFile(id))
}

/** What an earlier run of the app has left of this user's. */
export async function getKeptUploads(userId: number) {
  const text = await readOrFail(STORAGE_KEY)
  const kept = (text ? (JSON.parse(text) as Kept[]) : []).filter(
    one => one.userId === userId && !known.has(one.id),
  )
  const found = await Promise.all(
    kept.map(async ({id, userId: _userId, workOrderId, storedUrl, ...rest}) => {
      known.add(id)
      const uri = await fileStore.findFile(id)
      if (!uri) return []
      const file: WorkOrderUploadFile = {...rest, uri, path: uri}
      idOf.set(file, id)
      return [{workOrderId, storedUrl, file}]
    }),
  )
  return found.flat()
}
