import {useEffect, useEffectEvent} from 'react'

import {links} from '@/platform/links'

import {isMimicLink, tryToExtractMimicPayload, withoutQuery} from './mimicLinks'

// A phone may deliver a link twice, or a second link just after the first one. Only the last link counts.
const SETTLE_MS = 500

/** Signs in as the user whom a mimicry link names. The link may have launched the app or may arrive later. */
export function useMimicLinkHandler(
  allowUserMimicry: boolean,
  login: (mimicPayload: string) => Promise<unknown>,
  onError: (message: string, error: Error) => Promise<void>,
) {
  const follow = useEffectEvent(async (link: string) => {
    const {mimicPayload, error} = tryToExtractMimicPayload(link)
    if (error) return onError(error.message, error)
    console.log('Executing mimic link:', withoutQuery(link))
    await login(mimicPayload)
  })

  useEffect(() => {
    if (!allowUserMimicry) return
    let waiting: string | undefined
    let timer: ReturnType<typeof setTimeout>

    function receive(url: string | null) {
      const link = url && isMimicLink(url) ? url : undefined
      if (link === waiting) return
      waiting = link
      clearTimeout(timer)
      if (!link) return
      timer = setTimeout(async () => {
        await follow(link)
        if (waiting === link) waiting = undefined
      }, SETTLE_MS)
    }

    let isMounted = true
    links.getLaunchUrl().then(
      url => isMounted && receive(url),
      error => console.error(error),
    )
    const stopListening = links.onUrl(receive)
    return () => {
      isMounted = false
      clearTimeout(timer)
      stopListening()
    }
  }, [allowUserMimicry])
}
