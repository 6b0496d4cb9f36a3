/** What every browser shows, by the ending of its name. A photo of any other kind is sent as a JPEG. */
export const SHOWN_TYPES: Record<string, string> = {
  gif: 'image/gif',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
}

export const nameAsJpeg = (name: string) => name.replace(/(\.\w+)?$/, '.jpg')
