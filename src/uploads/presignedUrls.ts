import {fetchAndValidate} from '@/api/request/fetchAndValidate'

/** The upload service's names for the kinds of files. */
export const VALID_CDN_TYPES = {images: 'cdn', other: 'cdn_direct', pdf: 'cdn_pdf'} as const
export type CdnType = (typeof VALID_CDN_TYPES)[keyof typeof VALID_CDN_TYPES]

export type PresignedUpload = {
  /** Where the file's bytes go. */
  upload_url: string
  /** Where the stored file can be read. */
  download_url: string
  /** The name of the stored file. */
  download_filename?: string
}

/** Returns the name of a stored file from its address. Some records leave out the server, others add a signature. */
export function storedNameIn(url: string) {
  const [path] = url.split('?')
  return path.slice(path.lastIndexOf('/') + 1)
}

/** Makes file names unique and removes commas: the upload service separates names by commas, and answers by name. */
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
 * Asks the upload service for an address for each file, in one request. Returns the addresses in the order of
 * the names, with undefined for a file that the service has left out. `isTokenBare` sends the token without
 * "Bearer", as photos of a new record need it. `service` is the address of another upload service: photos of a
 * new machine have their own.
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
