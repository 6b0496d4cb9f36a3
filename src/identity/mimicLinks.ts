import {InvalidMimicLinkError} from './errors'

/** Whether the address asks to sign in as another user: "…://mimicLink?mimicPayload=…". */
export function isMimicLink(url: string | null | undefined) {
  const [path, query] = (url ?? '').split('://').at(-1)!.split('?')
  return path === 'mimicLink' && Boolean(query?.startsWith('mimicPayload='))
}

export const withoutQuery = (url: string) => url.split('?')[0]

type Extraction = {mimicPayload: string; error?: undefined} | {mimicPayload?: undefined; error: Error}

export function tryToExtractMimicPayload(url: string): Extraction {
  const query = url.slice(url.indexOf('?') + 1).split('#')[0]
  const payloads = new URLSearchParams(query).getAll('mimicPayload')
  return payloads.length === 1 && payloads[0]
    ? {mimicPayload: payloads[0]}
    : {error: new InvalidMimicLinkError(withoutQuery(url))}
}
