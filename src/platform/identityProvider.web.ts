import type {CreateIdentityProviderClient} from './identityProvider.types'
import {createOpenIdClient, userCancelled} from './openIdConnect'

const CHECK_CLOSED_EVERY_MS = 300

/**
 * Resolves with the address at which the provider's answer arrived. The page there (public/index.html) hands it
 * back and closes itself.
 */
function waitForAnswer(page: Window) {
  return new Promise<string>((resolve, reject) => {
    const hear = ({source, origin, data}: MessageEvent) => {
      if (source === page && origin === window.location.origin && typeof data?.ambrelSignIn === 'string')
        finish(() => resolve(data.ambrelSignIn))
    }
    const check = setInterval(() => {
      // The answer may still be on its way from a page that has just closed itself.
      if (page.closed) setTimeout(() => finish(() => reject(userCancelled())), CHECK_CLOSED_EVERY_MS)
    }, CHECK_CLOSED_EVERY_MS)
    const finish = (settle: () => void) => {
      clearInterval(check)
      window.removeEventListener('message', hear)
      settle()
    }
    window.addEventListener('message', hear)
  })
}

export const createIdentityProviderClient: CreateIdentityProviderClient = createOpenIdClient({
  redirectUri: `${window.location.origin}/`,
  open() {
    // Still empty: a browser lets a page open another one only right after a press, not once the address is ready.
    const page = window.open('', '_blank', 'popup,width=480,height=720')
    return async url => {
      if (!page) throw new Error('The browser blocked the sign-in page')
      page.location.href = url
      return waitForAnswer(page)
    }
  },
})
