export type LocalFile = {
  /** The address of the file on this device. */
  uri: string
  type: string
}

export type UploadProgress = {loaded: number; total: number}

/**
 * Sends a file to an address. Rejects unless the file server has stored it. Rejects with `UnreadablePhoto` if the
 * device can't read the photo. A large file may take any time, as long as the upload makes progress.
 */
export type PutFile = (
  url: string,
  file: LocalFile,
  onProgress?: (progress: UploadProgress) => void,
) => Promise<void>
