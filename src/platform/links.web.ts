import type {Links} from './links.types'

// Read this once when the page loads, because the app's navigation may change the page's address later.
const launchUrl = new URLSearchParams(window.location.search).get('launchUrl')

const PAGE_SCHEMES = ['http:', 'https:']
const APP_SCHEMES = ['tel:', 'mailto:', 'sms:', 'geo:', 'maps:']

const schemeOf = (url: string) => {
  try {
    return new URL(url).protocol
  } catch {
    return ''
  }
}

export const links: Links = {
  getLaunchUrl: async () => launchUrl,
  onUrl(listener) {
    const hear = (event: Event) => listener((event as CustomEvent<string>).detail)
    window.addEventListener('ambrel:link', hear)
    return () => window.removeEventListener('ambrel:link', hear)
  },
  canOpenUrl: async url => [...PAGE_SCHEMES, ...APP_SCHEMES].includes(schemeOf(url)),
  async openUrl(url) {
    const scheme = schemeOf(url)
    if (APP_SCHEMES.includes(scheme)) {
      window.location.assign(url)
      return
    }
    // Refuse other schemes: a browser would run a "javascript:" address inside the app. Phones can't open one.
    if (!PAGE_SCHEMES.includes(scheme)) throw new Error('Nothing here opens this kind of address')
    const page = window.open(url, '_blank')
    if (!page) throw new Error('The browser blocked the new page')
    page.opener = null
  },
}
