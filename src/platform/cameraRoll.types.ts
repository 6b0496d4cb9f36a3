export type CameraRollEntry = {
  node: {
    image: {uri: string; filename: string; width: number; height: number}
    /** Milliseconds since 1970. */
    timestamp: number
    /** "image/jpeg" and the like. */
    type: string
  }
}

export type CameraRoll = {
  /** The newest photos on this device. Rejects with `PermissionRefused` when the user lets the app see none. */
  getPhotos(count: number): Promise<{entries: CameraRollEntry[]; hasNextPage: boolean}>
}
