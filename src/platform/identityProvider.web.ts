import type {CreateIdentityProviderClient} from './identityProvider.types'
import {createOpenIdClient, userCancelled} from './openIdConnect'

const CHECK_CLOSED_EVERY_MS = 300

/**
 * Waits for the provider's answer. The provider sends it to public/index.html, and that page passes it to the window
 * that opened it. Rejects if the user closes the page.
 */
function waitForAnswer(page: Window) {
  return new Promise<string>((resolve, reject) => {
    const hear = ({source, origin, data}: MessageEvent) => {
      if (source !== page || origin !== window.location.origin || !data?.ambrelSignIn) return
      stop()
      resolve(data.ambrelSignIn)
    }
    const timer = setInterval(() => {
      if (!page.closed) return
      clearInterval(timer)
      // Wait a little longer: a page that has closed itself may have sent its answer just before.
      setTimeout(() => {
        stop()
        reject(userCancelled())
      }, CHECK_CLOSED_EVERY_MS)
    }, CHECK_CLOSED_EVERY_MS)
    const stop = () => {
      clearInterval(timer)
      window.removeEventListener('message', hear)
    }
    window.addEventListener('message', hear)
  })
}

export const createIdentityProviderClient: CreateIdentityProviderClient = createOpenIdClient({
  redirectUri: `${window.location.origin}/`,
  open() {
    const page = window.open('', '_blank', 'popup,width=480,height=720')
    return {
      async load(url) {
        if (!page) throw new Error('The browser blocked the sign-in page')
        page.location.href = url
        return waitForAnswer(page)
      },
      close: () => page?.close(),
    }
  },
})
