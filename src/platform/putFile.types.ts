export type LocalFile = {
  /** Where it lies on this device. */
  uri: string
  type: string
}

export type UploadProgress = {loaded: number; total: number}

/**
 * Sends a file's bytes to the address. Rejects unless the file server took them; with `UnreadablePhoto`, when the device
 * has none to send. A large file may take as long as it needs, while some of it goes on.
 */
export type PutFile = (
  url: string,
  file: LocalFile,
  onProgress?: (progress: UploadProgress) => void,
) => Promise<void>
