import {getContext, getSettings} from '@/kernel/KernelSettings'

type FileSettings = {urls: {cdn: string}}

// After the host, every character is allowed except a line break: names of files may contain apostrophes and the like.
const ABSOLUTE_URL = /^https?:\/\/(www\.)?[-a-z0-9@:%._+~#=]{1,256}\.[a-z0-9()]{1,6}\b.*$/i

/** Returns the full address of a file. The server stores either the full address or a path on the file server. */
export function getFileUrl(path?: string | null, settings: FileSettings = getSettings(getContext())) {
  if (!path) return undefined
  return ABSOLUTE_URL.test(path) ? path : `${settings.urls.cdn}/uploads/${path}`
}

/** Adds the full address of a file to its record. The field `key` holds what the server has stored. */
export function appendFileUrl<File extends object>(file: File, key: keyof File, settings?: FileSettings) {
  return Object.assign(file, {fileUrl: getFileUrl(file[key] as string | undefined, settings)})
}
