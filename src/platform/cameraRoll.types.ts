export type CameraRollEntry = {
  node: {
    image: {uri: string; filename: string; width: number; height: number}
    /** Milliseconds since 1970. */
    timestamp: number
    /** The MIME type, such as "image/jpeg". */
    type: string
  }
}

export type CameraRoll = {
  /** Returns the newest photos on this device. Rejects with `PermissionRefused` if the app may see no photos. */
  getPhotos(count: number): Promise<{entries: CameraRollEntry[]; hasNextPage: boolean}>
}
