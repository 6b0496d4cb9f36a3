/** A photo that the user has taken or chosen. */
export type DevicePhoto = {
  /** The address of its file on this device. */
  path: string
  filename?: string
  mime: string
  /** In bytes. */
  size?: number
  width: number
  height: number
  exif?: Record<string, unknown>
  /** Milliseconds since 1970, as text. */
  modificationDate?: string
}

export type PhotoOptions = {
  /** From 0 (small files) to 1 (fine pictures). */
  quality?: number
}

/** Takes and chooses photos. Rejects with `PermissionRefused` if the app needs a permission and does not get it. */
export type Photos = {
  /** Opens the camera. Resolves with undefined if the user closes it without a photo. */
  takePhoto(options?: PhotoOptions): Promise<DevicePhoto | undefined>
  /**
   * Opens the photo library. Resolves with the photos in the order in which the user chose them. The list is empty if
   * the user closes the library.
   */
  choosePhotos(options?: PhotoOptions & {limit?: number}): Promise<DevicePhoto[]>
  /**
   * Returns the photos that the user took or chose while the device had ended the app. Call it once after the start.
   * `openedAt` is the time when the camera or the library was opened, in milliseconds since 1970.
   */
  getLostPhotos(openedAt: number): Promise<DevicePhoto[]>
  /** Deletes the copies of photos that earlier runs of the app made to pick or send photos. */
  clearTemporary(): Promise<void>
  /** Frees the photo's own file. Call it when the app has its own copy of the photo. */
  release(path: string): void
}
