/** The types of photos that every browser can show, by the ending of the file name. Other photos are sent as JPEG. */
export const SHOWN_TYPES: Record<string, string> = {
  gif: 'image/gif',
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
}

export const nameAsJpeg = (name: string) => name.replace(/(\.\w+)?$/, '.jpg')
