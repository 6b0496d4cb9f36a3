import {File} from 'expo-file-system'

import {copyAsJpeg} from './copyAsJpeg'
import {SHOWN_TYPES} from './photoTypes'
import {UnreadablePhoto} from './UnreadablePhoto'

async function openInRoll(uri: string) {
  // An iPhone shows its photos to the app, but soon refuses to open their files. So always copy them.
  const file = uri.startsWith('content:') && new File(uri)
  return file && Object.values(SHOWN_TYPES).includes(file.type) ? file : new File((await copyAsJpeg(uri)).uri)
}

/**
 * Returns the file at an address of this device. For a photo in the camera roll of an iPhone, or of a type that browsers
 * can't show, this is a copy as a JPEG. An iPhone first downloads a photo that is in the cloud. Rejects with
 * `UnreadablePhoto` if a photo of the camera roll can't be read.
 */
export async function openLocalFile(uri: string) {
  if (!/^(ph|content):/.test(uri)) return new File(uri)
  try {
    return await openInRoll(uri)
  } catch (error) {
    throw new UnreadablePhoto(uri, error)
  }
}
