/** One photo as the device hands it over. */
export type DevicePhoto = {
  /** Where its file lies on this device. */
  path: string
  filename?: string
  mime: string
  /** In bytes. */
  size?: number
  width: number
  height: number
  exif?: Record<string, unknown>
  /** Milliseconds since 1970, in digits. */
  modificationDate?: string
}

export type PhotoOptions = {
  /** From 0 (small files) to 1 (fine pictures). */
  quality?: number
}

/** Camera and library reject with `PermissionRefused` where the device asks for a permission and gets none. */
export type Photos = {
  /** Yields nothing when the user closed the camera. */
  takePhoto(options?: PhotoOptions): Promise<DevicePhoto | undefined>
  /** Yields the photos in the order in which they were picked; none when the user closed the library. */
  choosePhotos(options?: PhotoOptions & {limit?: number}): Promise<DevicePhoto[]>
  /**
   * Yields, once, what was taken or picked while the device had ended the app. `openedAt` tells when the camera or the
   * library was opened, in milliseconds since 1970.
   */
  getLostPhotos(openedAt: number): Promise<DevicePhoto[]>
  /** Lets go of a photo's own file: there is a copy to go on with. */
  release(path: string): void
}
