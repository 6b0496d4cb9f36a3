import {getContext, getSettings} from '@/kernel/KernelSettings'

type FileSettings = {urls: {cdn: string}}

// Of one line, and behind the host with whatever a file's name brings: an apostrophe makes it no path on the file server.
const ABSOLUTE_URL = /^https?:\/\/(www\.)?[-a-z0-9@:%._+~#=]{1,256}\.[a-z0-9()]{1,6}\b.*$/i

/** Files are stored under an absolute address, or under a path on the file server. */
export function getFileUrl(path?: string | null, settings: FileSettings = getSettings(getContext())) {
  if (!path) return undefined
  return ABSOLUTE_URL.test(path) ? path : `${settings.urls.cdn}/uploads/${path}`
}

/** Adds the address of a file, which stands in the field `key`, to the record itself. */
export function appendFileUrl<File extends object>(file: File, key: keyof File, settings?: FileSettings) {
  return Object.assign(file, {fileUrl: getFileUrl(file[key] as string | undefined, settings)})
}
