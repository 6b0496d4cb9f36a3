import {fetchAndValidate} from '@/api/request/fetchAndValidate'

/** What the upload service calls the kinds of files. */
export const VALID_CDN_TYPES = {images: 'cdn', other: 'cdn_direct', pdf: 'cdn_pdf'} as const
export type CdnType = (typeof VALID_CDN_TYPES)[keyof typeof VALID_CDN_TYPES]

export type PresignedUpload = {
  /** Where the file's bytes go. */
  upload_url: string
  /** Where the stored file will be read. */
  download_url: string
  /** The name that it is stored under. */
  download_filename?: string
}

/** Under which a file is stored. Records name it, with or without the server's address before it, or a signature after. */
export function storedNameIn(url: string) {
  const [path] = url.split('?')
  return path.slice(path.lastIndexOf('/') + 1)
}

/** Names that the service can tell apart: it separates them by commas, and answers by name. */
export function toUniqueNames(names: string[]) {
  const taken = new Set<string>()
  return names.map(given => {
    const name = given.replaceAll(',', '')
    const dot = name.lastIndexOf('.')
    const [start, ending] = dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, '']
    let unique = name
    for (let count = 2; taken.has(unique); count++) unique = `${start}-${count}${ending}`
    taken.add(unique)
    return unique
  })
}

/**
 * Asks for an address for each file, in one request. They come in the order of the names; a file that the service
 * left out has none. Requests for photos of a new record send the token bare, all others as usual; those of a new machine
 * go to a service of their own.
 */
export async function requestPresignedUrls(
  token: string,
  names: string[],
  type: CdnType,
  {isTokenBare = false, service = ''} = {},
) {
  const announced = toUniqueNames(names)
  const folder = type === 'cdn' ? '' : '&folder=work-orders'
  const answer = await fetchAndValidate<Record<string, Partial<PresignedUpload>>>(
    `${service}/uploads?file=${encodeURIComponent(announced.join(','))}&type=${type}${folder}`,
    {apiJWT: token, apiToken: ''},
    {headers: {authorization: isTokenBare ? token : `Bearer ${token}`}, isInBackground: true},
  )
  return announced.map(name => {
    const address = answer[name]
    return address?.upload_url && address.download_url ? (address as PresignedUpload) : undefined
  })
}
